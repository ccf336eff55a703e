/*
 * Shows the codes that the player holds in one issue. The opener passes the issue's id to `init`,
 * which requests the codes and hands the reply to a single function that fills both the summary
 * line and the list, so the count and the rows come from the same array.
 */
import { Component, Digits, Label, Sprite, screen } from '#engine';
import { Linker } from '#framework';
import { ask } from '#src/platform/ask.ts';
import { FeatureFrame, FrameWell, loadThrough, PagedList, type PagedListView, text } from '#ui';

/** The player's codes in one issue. */
export class SeizeTreasureMyCodePop extends Component {
  summary!: Label;
  list!: PagedListView<number | string>;

  /**
   * Must be called after the popup is built, because its handler writes to the two parts that the
   * screen fills through `ref`. A reply without `codes` becomes an empty array, so the summary
   * says 0 and the list shows its empty text.
   */
  init(issueId: number) {
    const link = Linker('GetTreasureLuckyCode', { treasureId: issueId }).for(this);
    const show = (codes: (number | string)[]) => {
      this.summary.string = `本期获得${codes.length}个夺宝码，幸运券一致则中奖!`;
      this.list.show(codes);
    };
    loadThrough(
      this,
      (done: typeof show, failed) => ask(link, (reply) => done(reply?.codes ?? []), failed),
      show,
    );
  }
}

export default screen(SeizeTreasureMyCodePop, (_, part) => (
  <FeatureFrame look="night" title="我的夺宝码" width={600} height={560}>
    <Label {...text.body} ref={part.summary} y={184} fit={520} />
    <PagedList
      ref={part.list}
      width={460}
      height={396}
      y={-48}
      rowHeight={64}
      empty="暂无夺宝码"
      row={(code) => (
        <FrameWell width={440} height={64}>
          <Sprite picture="treasureTicket" width={46} height={46} x={-150} />
          <Digits font="gold" size={34} string={String(code)} x={24} />
        </FrameWell>
      )}
    />
  </FeatureFrame>
));
