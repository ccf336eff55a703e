/*
 * Gives players an identity and lets them prove it: by phone and password, by SMS code, or as a
 * visitor with only a token. Logging in yields a 'login' token, which `SdkAccessToken` trades for
 * the 'game' token. Flows with a code take two calls, one that sends it and one that redeems it
 * for the same purpose. Handlers validate the rest of the input before redeeming, because a
 * successful redeem uses the code up.
 */
import type { GameServer } from '../game-server.ts';
import { readPhone } from '../kit/checks.ts';
import type { Feature } from '../kit/feature.ts';
import { hashPassword, matchesHash } from '../kit/passwords.ts';
import type { Player } from '../kit/player.ts';
import { receiverOf } from '../kit/prize-records.ts';
import { Refusal } from '../kit/refusal.ts';
import { bindingAward } from '../tables/new-player.ts';

/** Tells a visitor's device to discard its token. */
const NO_SUCH_PLAYER = 22;

/** Phone accounts, visitors, and the tokens that both log in with. */
export default function accounts(server: GameServer): Feature {
  const { options, players } = server;
  const { codes } = server;

  const login = (player: Player) => players.giveToken(player, 'login');

  // Refuses a phone without an account. The account is the player's own object, so callers change
  // the stored passwords by assigning to it.
  function ownerOf(phone: string) {
    const player = players.byPhone(phone);
    if (!player?.account) throw new Refusal('该手机号尚未注册');
    return { player, account: player.account };
  }

  function checkUnregistered(phone: string) {
    if (players.byPhone(phone)) throw new Refusal('该手机号已注册，请直接登录');
  }

  // Runs both when the code is sent and when it is redeemed, since the phone may have been
  // registered by someone else in between.
  function readUnboundPhone(player: Player, value: unknown) {
    if (player.account) throw new Refusal('该账号已绑定手机');
    const phone = readPhone(value);
    checkUnregistered(phone);
    return phone;
  }

  function createVisitor() {
    if (!options.allowsVisitors) throw new Refusal('暂时无法游客登录，请使用账号登录');
    return login(players.add());
  }

  return {
    forAnyone: {
      SendRegisterSMS({ phone }) {
        const wanted = readPhone(phone);
        checkUnregistered(wanted);
        codes.send('register', wanted);
      },

      /** A visitor who is logged in keeps their progress and becomes the account's owner. */
      SdkRegister({ password, phone, sms, superPassword }, { token }) {
        const wanted = readPhone(phone);
        // Read before the code is redeemed, so that a malformed password doesn't cost the user
        // their code.
        const digests = [password, superPassword].map(readDigest);
        const visitor = token ? server.playerOf(token) : undefined;
        if (visitor?.account) throw new Refusal('该账号已绑定手机');
        checkUnregistered(wanted);
        codes.redeem('register', wanted, sms);
        const player = visitor ?? players.add();
        player.account = createAccount(wanted, digests);
        if (visitor) {
          visitor.change(bindingAward);
          // The next visitor login on that device must create a new player.
          players.revokeTokens(visitor, 'login');
        }
        // Must follow the revocation above, which would otherwise take this new token as well.
        return { requestToken: login(player) };
      },

      WebPhoneLogin({ phone, password }) {
        const player = players.byPhone(readPhone(phone));
        if (!player?.account || !matchesHash(readDigest(password), player.account.password)) {
          throw new Refusal('手机号或密码错误');
        }
        return login(player);
      },

      SdkGetLoginSMS({ phone }) {
        codes.send('login', readPhone(phone));
      },

      /** Creates the account if the phone has none. */
      SdkSMSLogin({ phone, sms }) {
        const wanted = readPhone(phone);
        // Comes before the lookup, so a wrong code neither logs anyone in nor creates a player.
        codes.redeem('login', wanted, sms);
        const known = players.byPhone(wanted);
        if (known) return login(known);
        const player = players.add();
        player.account = { phone: wanted, password: '', superPassword: '' };
        return login(player);
      },

      SendPasswordSMS({ phone }) {
        const wanted = readPhone(phone);
        ownerOf(wanted);
        // This code is redeemed by `SdkConfirmNewSupPwd`. Changing the login password asks for the
        // super password instead.
        codes.send('password', wanted);
      },

      SdkConfirmNewPwd({ phone, password, superPassword }) {
        const { player, account } = ownerOf(readPhone(phone));
        const wanted = readDigest(password);
        if (!matchesHash(readDigest(superPassword), account.superPassword)) throw new Refusal('超级密码错误');
        account.password = hashPassword(wanted);
        // Both kinds of token go, so devices that were logged in with the old password have to log
        // in again.
        players.revokeTokens(player, 'login');
        players.revokeTokens(player, 'game');
        server.events.emit('loggedOut', { player });
      },

      SdkConfirmNewSupPwd({ phone, sms, superPassword }) {
        const { account } = ownerOf(readPhone(phone));
        const wanted = readDigest(superPassword);
        codes.redeem('password', account.phone, sms);
        account.superPassword = hashPassword(wanted);
      },

      /** An empty token creates a new visitor. */
      SdkAccessToken({ requestToken }) {
        // Only an empty string creates a visitor. A missing token becomes the text "undefined" and
        // is looked up like any other. A new visitor's token takes the same path and reaches the
        // device as `refreshToken`.
        const refreshToken = requestToken === '' ? createVisitor() : String(requestToken);
        const player = players.byToken(refreshToken, 'login');
        if (!player) throw new Refusal('登录已失效，请重新登录', NO_SUCH_PLAYER);
        server.events.emit('login', { player });
        return { accessToken: players.giveToken(player, 'game'), refreshToken };
      },
    },

    forPlayers: {
      // `isBind` is true as long as the player has no account, and false once a phone is bound.
      GetAccountIsBindPhone: ({ account }) => ({
        isBind: !account,
        changeDiamond: bindingAward.jewel,
      }),

      SendUpgradeSMS(player, { phone }) {
        codes.send('bind', readUnboundPhone(player, phone));
      },

      /** Binds a phone without passwords: the player logs in with codes. */
      BindPhone(player, { phone, sms }) {
        const wanted = readUnboundPhone(player, phone);
        codes.redeem('bind', wanted, sms);
        player.account = { phone: wanted, password: '', superPassword: '' };
        return player.change(bindingAward);
      },

      /** The visitor becomes the account's owner, as with `SdkRegister`, but stays logged in. */
      BindAccountPhone(player, { phone, sms, password, superPassword }) {
        const wanted = readUnboundPhone(player, phone);
        const digests = [password, superPassword].map(readDigest);
        codes.redeem('bind', wanted, sms);
        player.account = createAccount(wanted, digests);
        // The 'game' token is left alone, which keeps the current session going, while the
        // device's old visitor login ends.
        players.revokeTokens(player, 'login');
        return player.change(bindingAward);
      },

      SdkUpateUserInfo(player, { receiverAddress, receiverName, receiverPhone }) {
        const phone = readPhone(receiverPhone);
        const [address, name] = [receiverAddress, receiverName].map(readLine) as [string, string];
        // Forms that don't ask for a name or an address send them empty.
        const receiver = receiverOf(player);
        // An empty name or address keeps the stored one, but the phone is replaced each time.
        Object.assign(receiver, { address: address || receiver.address, name: name || receiver.name, phone });
      },

      SdkUserQQVerify(player, { qq }) {
        // Five to twelve digits, the first of them not 0.
        if (typeof qq !== 'string' || !/^[1-9]\d{4,11}$/.test(qq)) throw new Refusal('请填写正确的QQ号');
        receiverOf(player).qq = qq;
      },
    },

    pages: options.isDevelopment
      ? {
          '/api/dev/codes': () =>
            `<meta http-equiv="refresh" content="2"><h1>验证码</h1>${
              codes.open.map(({ phone, digits }) => `<p>${phone}：<b>${digits}</b></p>`).join('') ||
              '<p>还没有人获取验证码。</p>'
            }`,
        }
      : {},
  };
}

function createAccount(phone: string, digests: string[]) {
  const [password, superPassword] = digests.map(hashPassword) as [string, string];
  return { phone, password, superPassword };
}

/** The client sends passwords as digests. */
function readDigest(value: unknown): string {
  // Exactly 32 hexadecimal digits. Lower case makes "AB…" and "ab…" the same password once hashed.
  if (typeof value !== 'string' || !/^[\da-f]{32}$/i.test(value)) throw new Refusal('密码格式有误');
  return value.toLowerCase();
}

function readLine(value: unknown): string {
  // Spreading counts code points, so an emoji stored as a surrogate pair counts once. The limit
  // applies before trimming, and an empty line passes.
  if (typeof value !== 'string' || [...value].length > 100) throw new Refusal('请填写完整的收货信息');
  return value.trim();
}
