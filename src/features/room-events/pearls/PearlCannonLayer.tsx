/*
 * Lists the cannon levels in a scrolling popup, below a purse with the account's jewel count.
 * Opening it fills and subscribes the purse, then refreshes the cannon configuration and clones
 * one row per entry. From there each row handles its own unlocking, and the purse follows through
 * the jewel event.
 */
import { Component, Label, Layout, ScrollView, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { EVENT_JEWELS_CHANGE } from '#platform';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import { FeatureFrame, loadThrough, Panel, text } from '#ui';
import { PearlLock } from './pearl-lock-item.tsx';

/** The pearl room's cannon levels. */
export class PearlCannonLayer extends Component {
  readonly outsideClose = false;
  scroller!: ScrollView;
  myJewelText!: Label;

  override onLoad() {
    const account = gx.account;
    const showJewels = () => {
      this.myJewelText.string = String(account.jewels);
    };
    // Writes the first value by hand, because the subscription below acts only when the event
    // fires.
    showJewels();
    this.listen(account, EVENT_JEWELS_CHANGE, showJewels);
    loadThrough(
      this,
      (done, failed) => account.cannonConfig.refreshData(done, failed),
      () => {
        // Rows are appended to whatever the content already holds, so a second run would list the
        // levels twice.
        for (const row of account.cannonConfig.data)
          this.scroller.content.addChildByClone(PearlLock).initData(row);
      },
    );
  }
}

export default screen(PearlCannonLayer, (_, part) => (
  <FeatureFrame title="珍珠炮台" width={820} height={640} y={-10} look={0x2fb8c9}>
    <Panel picture="purse" width={200} height={48} x={-265} y={232}>
      <Sprite picture="jewel" width={46} height={46} x={-76} />
      <Label {...text.gold} ref={part.myJewelText} fit={136} x={16} />
    </Panel>
    <ScrollView ref={part.scroller} width={740} height={440} y={-22}>
      <Layout type="column" width={740} gapY={10} grows />
    </ScrollView>
    <Label {...offerText.line} string="解锁炮台等级越高，捕获BOSS概率越大，获得珍珠越多" y={-270} />
  </FeatureFrame>
));
