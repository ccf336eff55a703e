/*
 * Lists the poker offers with their cost, awards and two exchange buttons, and carries an exchange
 * from the tap to the end of its animation. The account's poker data feeds the page: a refresh of
 * the counts or a gained card redraws the counters and the list, with what the player can afford
 * first. A tap goes through exchange, which checks cards and day, asks the server and hands the
 * reply to presentExchange. Until that has finished or the request has failed, isExchanging turns
 * further taps away.
 */
import { Clips, Component, Digits, Label, Sprite, screen } from '#engine';
import { gx, Linker, newBuryingPoint, Popup, serverClock, Toast } from '#framework';
import { type PokerOffer, REFRESH_ONE_POKER, REFRESH_POKER_NUMBER } from '#platform';
import {
  CornerTag,
  colors,
  formatAmount,
  HelpButton,
  ItemCell,
  itemAmount,
  keepLoading,
  loadThrough,
  type PagedListView,
  Panel,
  PushButton,
  RecordList,
  text,
} from '#ui';
import {
  CARD_PICTURES,
  type GameKind,
  gameOf,
  needsAllSuits,
  POKER_POINTS,
  pairOf,
  playedFlag,
  SPADES,
} from './cards.ts';
import { glowClip } from './clips.ts';
import { ExchangeKind, presentExchange } from './exchange.ts';

/**
 * The error code on which exchange reloads the counts, as the page and the server then disagree on
 * the cards held.
 */
const SHORT_OF_CARDS = 73;
const MAX_AWARDS = 3;
const CELL = 79;

/**
 * The scarcest suit sets the limit: an offer of 2 spades and 1 heart, with 5 spades and 3 hearts
 * held, gives min(2, 3) = 2. A card without a known count is taken as 0.
 */
function timesAffordable({ pokerSuitInfos }: PokerOffer) {
  const { pokerConfig } = gx.account;
  const held = (id: number) => pokerConfig.getPokerPropNumById(id) ?? 0;
  return Math.min(...pokerSuitInfos.map(({ propId, propNum }) => Math.floor(held(propId) / propNum)));
}

/** Whether to list the best offer first: on the first visit, and once after the player followed the exchange guide. */
function takeReversal() {
  // Asking uses the answer up, as the flags that were found are rewritten here. The next call
  // returns false unless the guide's flag has been set to 1 again.
  const device = gx.GameManager;
  const isFirst = !device.getLocalStorage('POKER_FIRST_ENTER');
  const isGuided = Number(device.getLocalStorage('FIRST_POKER_CHANGE')) === 1;
  if (isFirst) device.setLocalStorage('POKER_FIRST_ENTER', 1);
  if (isGuided) device.setLocalStorage('FIRST_POKER_CHANGE', 0);
  return isFirst || isGuided;
}

/** Lists what the player's cards can be exchanged for. */
export class PokerExchangeContent extends Component {
  list!: PagedListView<PokerOffer>;
  /** By item id, from spades on. */
  readonly counts: Digits[] = [];
  onGameShown = () => {};
  private readonly cards = gx.account.pokerConfig;
  /** The server's day on which the counts were loaded. */
  private day = '';
  /** True from the tap until the exchange's animation has ended. */
  private isExchanging = false;

  override start() {
    const { cards } = this;
    newBuryingPoint('A_VELQUIN0118001043');
    // A full refresh also stamps the day. A single gained card only redraws, as it doesn't show
    // that the other counts belong to today.
    this.listen(cards, REFRESH_POKER_NUMBER, () => this.showDay());
    this.listen(cards, REFRESH_ONE_POKER, () => this.show());
    this.showDay();
    // The panel's requests may have failed, or still be under way.
    if (!cards.data) keepLoading(this, (...ends) => cards.refreshData(...ends));
    if (cards.exchangeConfig) return;
    loadThrough(
      this,
      (done, failed) => cards.refreshExchangeConfig(done, failed),
      () => this.show(),
    );
  }

  showRules() {
    Popup('RulePop').show((pop) => {
      pop.initPokerRuleView('exchange');
      pop.initView('PokerRule');
    });
  }

  exchange(offer: PokerOffer, kind: ExchangeKind) {
    if (this.isExchanging) return;
    const affordable = timesAffordable(offer);
    if (!affordable) return Toast('花色不足').show();
    // Cards may have lapsed since the counts were loaded on another day, so this tap only reloads
    // them and the player has to tap again.
    if (serverClock.day !== this.day) return this.cards.refreshData();
    this.isExchanging = true;
    Linker('GetExchangePoker', { id: offer.id, type: kind })
      .showLoading(true)
      .finally((end) => {
        // After a success the lock stays on until onShown, while any other end frees it. With &&=
        // a lock that has already been released can't come back.
        this.isExchanging &&= end === 'success';
      })
      .request(
        (reply = {}) => {
          const suits = offer.pokerSuitInfos;
          // Only offers of two suits set a flag, named by the first card of their pair: an offer
          // that starts with diamonds uses the id of clubs.
          if (suits.length === 2)
            gx.GameManager.setLocalStorage(`POKER_EXCHANGE_${pairOf(suits[0]!.propId)}`, 1);
          const times = kind === ExchangeKind.all ? affordable : 1;
          presentExchange({
            offer,
            kind,
            times,
            reply,
            onGameShown: this.onGameShown,
            done: () => this.onShown(),
          });
        },
        (_message, code) => code === SHORT_OF_CARDS && this.cards.refreshData(),
      );
  }

  private onShown() {
    this.isExchanging = false;
    gx.account.phoneConfig.refreshData();
    this.cards.refreshData();
  }

  private showDay() {
    this.day = serverClock.day;
    this.show();
  }

  private show() {
    const { data = [], exchangeConfig } = this.cards;
    for (const { propId, propNum } of data) this.counts[propId - SPADES]!.string = `:${propNum}`;
    // Returning before takeReversal keeps its flags for a call that has offers to list.
    if (!exchangeConfig) return;
    const offers = takeReversal() ? [...exchangeConfig].reverse() : exchangeConfig;
    const isShort = (offer: PokerOffer) => Number(!timesAffordable(offer));
    // The sort is stable and works on a copy, so the shared config keeps its order. If only A and
    // C of A, B, C are affordable, the list reads A, C, B, or C, A, B after a reversal.
    this.list.show([...offers].sort((a, b) => isShort(a) - isShort(b)));
  }
}

/**
 * Gives offsets around 0: three items at a pitch of 52 stand at -52, 0 and 52, and two at -26 and
 * 26.
 */
const centred = (index: number, count: number, pitch: number) => (index - (count - 1) / 2) * pitch;

const Suits = ({ offer }: { offer: PokerOffer }) => (
  <node>
    {offer.pokerSuitInfos.map(({ propId, propNum }, index, all) => (
      <Sprite
        picture={CARD_PICTURES[propId - SPADES]}
        width={68}
        height={68}
        x={centred(index, all.length, 52)}
      >
        <Digits name="num" font="white" size={22} string={`:${propNum}`} y={-30} />
      </Sprite>
    ))}
    {needsAllSuits(offer) && (
      <CornerTag text="财源滚滚" width={116} height={26} x={-88} y={44} rotation={0} />
    )}
  </node>
);

function AwardCell({ award, x }: { award: PokerOffer['propConfigs'][number]; x: number }) {
  const { propId, propNum, min = 0, max = 0 } = award;
  // Only the points show a range when no fixed amount is set: min 1000 and max 5000 give 1k~5k.
  // Other awards without an amount leave count empty, which brings up the label below.
  const range = propId === POKER_POINTS ? `${min / 1000}k~${max / 1000}k` : '';
  const count = propNum ? formatAmount(itemAmount(award)) : range;
  return (
    <ItemCell item={award} count={count} size={CELL} x={x}>
      {!count && <Label {...text.gold} name="random" size={18} string="随机" x={14} y={-25} />}
    </ItemCell>
  );
}

const GameCell = ({ game, x }: { game: GameKind; x: number }) => (
  <ItemCell
    picture={game.picture}
    count="玩法"
    quality="legend"
    description={{ type: '玩法', name: game.name, desc: game.desc, spriteFrame: game.picture }}
    size={CELL}
    x={x}
  >
    {!gx.GameManager.getLocalStorage(playedFlag(game)) && (
      <Clips name="highlight" clips={[glowClip]} playsOnLoad zOrder={-1}>
        <Panel picture="ring-light" width={CELL + 26} height={CELL + 26} color={colors.gold} />
      </Clips>
    )}
  </ItemCell>
);

function Awards({ offer }: { offer: PokerOffer }) {
  const awards = offer.propConfigs.slice(0, MAX_AWARDS);
  // The game takes a cell only beside at most one award. The wider pitch of 79 + 48 = 127 then
  // puts the two cells at -63.5 and 63.5 and leaves room for the word between them.
  const game = awards.length < 2 ? gameOf(offer) : undefined;
  const count = awards.length + (game ? 1 : 0);
  const pitch = CELL + (game ? 48 : 5);
  return (
    <node>
      {awards.map((award, index) => (
        <AwardCell award={award} x={centred(index, count, pitch)} />
      ))}
      {game && count > 1 && <Label {...text.gold} string="或" />}
      {game && <GameCell game={game} x={centred(count - 1, count, pitch)} />}
    </node>
  );
}

function Buttons({ offer, page }: { offer: PokerOffer; page: PokerExchangeContent }) {
  // Changes only the look of the buttons; exchange makes its own check and answers a tap without
  // enough cards with a toast.
  const canExchange = timesAffordable(offer) > 0;
  return (
    <node name={`offer-${offer.id}`}>
      <PushButton
        name="once"
        text="兑换"
        look={canExchange ? 'green' : 'off'}
        width={112}
        height={68}
        x={-80}
        click={() => page.exchange(offer, ExchangeKind.once)}
      />
      <PushButton
        name="all"
        text="一键领取"
        look={canExchange ? 'main' : 'off'}
        width={152}
        height={68}
        x={56}
        click={() => page.exchange(offer, ExchangeKind.all)}
      />
    </node>
  );
}

export const ExchangePage = screen(PokerExchangeContent, (page, part) => (
  <node>
    <Panel picture="poker-tray" width={750} height={76} x={-63} y={259} />
    <Label {...text.count} size={24} string="当前拥有：" x={-352} y={259} />
    {CARD_PICTURES.map((picture, index) => (
      <Sprite picture={picture} width={56} height={56} x={-268 + index * 116} y={259}>
        <Digits ref={(it) => page.counts.push(it)} font="gold" size={28} anchorX={0} fit={68} x={22} />
      </Sprite>
    ))}
    <HelpButton name="rules" size={68} x={358} y={259} click={() => page.showRules()} />
    <RecordList<PokerOffer>
      ref={part.list}
      width={876}
      height={510}
      y={-42}
      rowHeight={110}
      autoLoad={false}
      columns={[
        { title: '花色组合', cell: (offer) => <Suits offer={offer} /> },
        { title: '兑换奖励', cell: (offer) => <Awards offer={offer} /> },
        { title: '状态', cell: (offer) => <Buttons offer={offer} page={page} /> },
      ]}
    />
  </node>
));
