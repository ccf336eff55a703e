/*
 * Shows the coins that await a returning player and claims them. `init` writes the announced
 * amount, the button sends the request, and `onClaimed` lists what the server's answer says was
 * gained; when those awards are done, this popup closes.
 */
import { Component, Digits, having, Label, Sprite, screen } from '#engine';
import { closePopup, gx, Linker } from '#framework';
import { COIN } from '#platform';
import { ClaimButton, colors, PopupFrame, Sparkles, Sway, text } from '#ui';

/** The coins for a player who comes back on their second day. */
export class SeaGodPop extends Component {
  coins!: Digits;

  /**
   * For display only: the claim request carries no amount.
   */
  init({ awardCoin }: { awardCoin: number }) {
    this.coins.string = String(awardCoin);
  }

  /**
   * Each gain is shown as coins, so a `changeValue` of 500 becomes an award of 500 `COIN`. The
   * popup closes afterwards only if it still exists.
   */
  onClaimed(gains: { changeValue: number }[]) {
    gx.PopupManager.showAwardTips(
      gains.map(({ changeValue }) => ({ propId: COIN, propNumAdd: changeValue })),
      this.whileValid(() => closePopup(this)),
    );
  }
}

export default screen(SeaGodPop, (pop, part) => (
  <PopupFrame title="海神的馈赠" width={680} height={560}>
    <Sprite picture="rays" width={380} height={380} y={56} color={colors.gold} opacity={160} />
    <Sprite
      picture="lobby-sea-reward"
      width={200}
      height={200}
      y={110}
      also={having(Sway, { y: 6, turn: 3 })}
    />
    <Sprite picture="coins-4" width={190} height={166} y={24} />
    <Sparkles width={320} height={240} y={70} />
    <Digits ref={part.coins} font="gold" size={60} y={-72} fit={500} />
    <Label {...text.hint} string="欢迎回来，海神为您备下了金币" y={-124} />
    <ClaimButton
      y={-192}
      claim={{
        state: 'ready',
        request: () => Linker('GetReceiveSeaGodAward'),
        onClaimed: ({ propertyChange }) => pop.onClaimed(propertyChange.propertys),
      }}
    />
  </PopupFrame>
));
