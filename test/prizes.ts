import type { EndpointKey } from '#framework';
import { mailboxOf } from '#server/kit/mail.ts';
import type { Player } from '#server/kit/player.ts';
import type { Seat } from '#server/room/seat.ts';
import type { ChangeUserAddr } from '#src/features/lobby/account/ChangeUserAddr.tsx';
import type { LocalServer } from './local-server.ts';
import type { Session } from './session.ts';

export const PHONE = '13800138000';

/** Registers a guest, which the local server also counts as bound to WeChat. */
export function register(player: Player) {
  player.account = { phone: PHONE, password: '', superPassword: '' };
}

/** Waits for the receiver form, fills it in and saves it. */
export async function saveReceiver({ game }: Session) {
  const form = await game.until(() => game.find('ChangeUserAddr')?.getScript<ChangeUserAddr>());
  form.userName.string = '张三';
  form.userPhone.string = PHONE;
  form.userAddr.string = '海滨路1号';
  await game.press('确定');
}

/** Counts an endpoint's requests from now on. */
export function countRequests({ server }: Pick<Session, 'server'>, key: EndpointKey) {
  const requests = { count: 0 };
  server.intercept(key, (answer) => {
    requests.count++;
    return answer();
  });
  return requests;
}

/** The player's mails with this title. */
export const mailsOf = (player: Player, title: string) =>
  mailboxOf(player).mails.filter((mail) => mail.title === title);

/** Counts coins as fired, without a room. */
export const fire = (server: LocalServer, player: Player, stake: number) =>
  server.game.events.emit('shot', {
    player,
    stake,
    seat: { level: 1, table: { isPearl: false }, send() {} } as unknown as Seat,
  });
