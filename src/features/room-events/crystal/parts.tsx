/*
 * Holds what the crystal popups share: access to the balances, the reading of an offer's prizes,
 * the decorated frame and the bar of three figures. The bar listens to the account's crystal
 * configuration and copies the balances into its digits whenever an event reports a change.
 */
import { Component, Digits, Label, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { type CrystalOffer, HIT_CRYSTAL_FISH, REFRESH_USER_INFO } from '#platform';
import { Panel, PopupFrame, type PopupFrameProps, parseAwards, propById, text } from '#ui';

export const crystals = () => gx.account.crystalConfig;

/** What the player can pay an exchange with. */
export function balances() {
  // Until the account has loaded its crystal info, every balance reads as zero.
  const {
    crystalNum = 0,
    exchangeNum = 0,
    usedExchangeNum = 0,
    exchangeToken = 0,
  } = crystals().crystalInfo ?? {};
  // Clamped so that more used exchanges than allowed, such as 5 of 3, count as 0 left and not as
  // -2.
  return { crystals: crystalNum, times: Math.max(0, exchangeNum - usedExchangeNum), tokens: exchangeToken };
}

export const prizesOf = ({ normalExchange }: CrystalOffer) => parseAwards(normalExchange);

/** For analytics: the item id of the offer's warhead. */
export function bulletOf(offer: CrystalOffer) {
  // If several prizes are warheads, the last one counts. With none, the id is undefined.
  const warhead = prizesOf(offer)
    .filter(({ propId }) => propById(propId).propName?.includes('warhead'))
    .at(-1);
  return { bullet: warhead?.propId };
}

/** The frame of the crystal room's popups. */
export const CrystalFrame = ({ children, ...rest }: PopupFrameProps) => (
  <PopupFrame skin="crystal" {...rest}>
    {children}
    {[-1, 1].map((side) => (
      <Sprite
        picture="crystal-cluster"
        width={132}
        height={120}
        x={side * (rest.width / 2 - 4)}
        y={46 - rest.height / 2}
        scaleX={side}
      />
    ))}
  </PopupFrame>
);

/** Shows the player's crystals, exchanges left today and tokens. */
class BalancesBar extends Component {
  crystals!: Digits;
  times!: Digits;
  tokens!: Digits;

  override onLoad() {
    this.listen(crystals(), REFRESH_USER_INFO, () => this.show());
    this.listen(crystals(), HIT_CRYSTAL_FISH, () => this.show());
    // The info may have been loaded before the bar existed, in which case no event would come to
    // fill it.
    this.show();
  }

  private show() {
    // Leaves the digits as they are until there is info, so that the default zeros are not shown
    // as real balances.
    if (!crystals().crystalInfo) return;
    const held = balances();
    // These names must match both the fields of this class and the keys that balances() returns.
    for (const name of ['crystals', 'times', 'tokens'] as const) this[name].string = held[name];
  }
}

/**
 * One icon, title and number on a tray. The number gets the width that the title leaves over: 130
 * beside two characters, 90 beside four.
 */
const Figure = ({
  icon,
  title,
  x,
  ref,
}: {
  icon: string;
  title: string;
  x: number;
  ref: (it: Digits) => void;
}) => (
  <Panel picture="crystal-tray" width={264} height={68} x={x}>
    <Sprite picture={icon} width={52} height={52} x={-96} />
    <Label {...text.count} size={20} string={title} anchorX={0} x={-66} />
    <Digits ref={ref} font="gold" size={32} anchorX={1} fit={170 - title.length * 20} x={114} />
  </Panel>
);

export const Balances = screen(BalancesBar, (_, part) => (
  <node>
    <Figure ref={part.crystals} icon="magicCrystal" title="魔晶" x={-276} />
    <Figure ref={part.times} icon="icon-vip" title="兑换次数" x={0} />
    <Figure ref={part.tokens} icon="crystalToken" title="兑换令" x={276} />
  </node>
));
