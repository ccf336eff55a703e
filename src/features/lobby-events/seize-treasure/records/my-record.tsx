/*
 * Lists the issues that the player joined, each with its prize, its outcome and a button to the
 * player's codes. What a row shows depends on the issue's status: a drawn one shows the winner, a
 * failed one a note about the returned tickets, and others a waiting text. Whether the player won
 * isn't part of the loaded row, so the flag in the corner asks for the codes and compares them
 * with the drawn number. The answer is kept on the entry for the next time the row is built.
 */
import { Component, Label, type NodeProps } from '#engine';
import { dateOf, Linker, sliceName } from '#framework';
import { Avatar, colors, FrameWell, fromReply, keepRequesting, PagedList, PushButton, text } from '#ui';
import type { TreasureRecordRow } from '../endpoints.ts';
import { parseWinner, showMyCodes } from '../issue.ts';
import { DRAWN, FAILED } from '../terms.ts';
import { PrizeCell, ROW } from './prize-cell.tsx';

/**
 * `isWon` stays undefined until the codes have been compared, which keeps "not yet known" apart
 * from "lost".
 */
type Entry = TreasureRecordRow & { isWon?: boolean };

/** Says how an issue ended for the player. Names aren't unique, so the player's codes decide who won. */
class ResultFlag extends Component {
  entry!: Entry;

  /**
   * Only a drawn issue with no stored answer causes a request. The other cases can be told from
   * the entry at once.
   */
  override onLoad() {
    const { entry } = this;
    if (entry.status !== DRAWN) this.show(entry.status === FAILED ? '未开奖' : '待开奖', colors.hint);
    else if (entry.isWon !== undefined) this.showResult();
    else {
      const link = Linker('GetTreasureLuckyCode', { treasureId: entry.id }).showMessage(false);
      keepRequesting(this, link, (reply) => {
        // Codes may come as strings or numbers, so each is converted before the strict comparison:
        // "61866408" matches a `resultNo` of 61866408. A reply without codes counts as not won.
        entry.isWon = reply?.codes?.some((code) => Number(code) === entry.resultNo) ?? false;
        this.showResult();
      });
    }
  }

  private showResult() {
    if (this.entry.isWon) this.show('已中奖', colors.gold);
    else this.show('未中奖', colors.text);
  }

  private show(string: string, color: number) {
    Object.assign(this.node.find('text', Label)!, { string, color });
  }
}

/**
 * The drawn case comes last because the winner's text and `updateTime` are read only there. In the
 * three winner lines, props written after `{...line}` override it, so the name gets size 22
 * instead of 20.
 */
function Result({ entry }: { entry: Entry }) {
  const line = { ...text.body, size: 20, anchorX: 0, x: -50 };
  if (entry.status === FAILED)
    return (
      <Label
        {...text.body}
        size={20}
        string="本期未开奖，消耗的夺宝券已通过邮 件返还，请于邮箱查收哦~"
        wrap={330}
        x={40}
      />
    );
  if (entry.status !== DRAWN) return <Label {...text.body} string="等待开奖，祝您好运" x={40} />;
  const { name, head } = parseWinner(entry.resultUserInfo);
  return (
    <node>
      <Avatar head={head} frame="ownFrame" size={72} x={-98} />
      <Label {...line} size={22} string={sliceName(name, 16)} y={30} />
      <Label {...line} color={colors.gold} string={`幸运码 ${entry.resultNo ?? ''}`} />
      <Label {...line} string={`开奖时间:${dateOf(entry.updateTime).format('M/d hh:mm:ss')}`} y={-30} />
    </node>
  );
}

const MyRecordItem = ({ entry }: { entry: Entry }) => (
  <FrameWell {...ROW}>
    <PrizeCell row={entry} style="wan" />
    <Result entry={entry} />
    <ResultFlag entry={entry} x={334} y={36}>
      <Label {...text.count} name="text" />
    </ResultFlag>
    <PushButton
      text="我的夺宝码 >>"
      look="plain"
      width={210}
      height={64}
      x={334}
      y={-16}
      click={() => showMyCodes(entry.id)}
    />
  </FrameWell>
);

/** The issues in which the player has taken part. */
export const MyRecord = (props: NodeProps & { height: number }) => (
  <PagedList<Entry>
    {...props}
    width={ROW.width}
    rowHeight={ROW.height}
    load={() => fromReply(Linker('GetTreasureRecord'), ({ records }) => records?.sort((a, b) => b.id - a.id))}
    row={(entry) => <MyRecordItem entry={entry} />}
  />
);
