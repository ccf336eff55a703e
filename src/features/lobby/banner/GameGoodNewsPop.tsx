/*
 * Lists the banner's announcements in a popup, one row with an icon and a rich text for each. The
 * caller passes the history to `initView`, which sorts it and hands it to the paged list. `ROW`
 * sizes both the rows and the list, so the two must change together.
 */
import { Component, having, RichText, Sprite, screen } from '#engine';
import { ListRow, PagedList, type PagedListView, Panel, PopupFrame, Sparkles, Sway, text } from '#ui';
import type { BannerMessage } from './endpoints.ts';

const ROW = { width: 640, height: 92 };

/** The announcements that the banner has shown. */
export class GameGoodNewsPop extends Component {
  list!: PagedListView<BannerMessage>;

  initView(history: readonly BannerMessage[]) {
    // Sorts a copy, because `sort` works in place and the array belongs to the caller. Lower
    // priorities come first, and equal ones keep their order in the history.
    this.list.show([...history].sort((a, b) => a.priority - b.priority));
  }
}

const NewsItem = ({ content }: { content: string }) => (
  <ListRow {...ROW}>
    <Sprite picture="icon-notice" width={48} height={48} x={44 - ROW.width / 2} />
    <RichText {...text.body} size={22} string={content} wrap={ROW.width - 110} align="left" x={30} />
  </ListRow>
);

export default screen(GameGoodNewsPop, (_, part) => (
  <PopupFrame title="喜报" width={960} height={580}>
    <node x={-338} y={-10}>
      <Sprite
        picture="rays"
        width={220}
        height={220}
        color={0xffe04a}
        opacity={170}
        also={having(Sway, { turn: 14 })}
      />
      <Sprite picture="icon-rank" width={170} height={170} y={24} />
      <Sprite picture="coins-4" width={160} height={140} y={-84} />
      <Sparkles width={200} height={260} />
    </node>
    <Panel picture="well" width={ROW.width + 20} height={480} x={108} y={-12} />
    <PagedList<BannerMessage>
      ref={part.list}
      width={ROW.width}
      height={460}
      rowHeight={ROW.height}
      x={108}
      y={-12}
      empty="暂无喜报"
      row={({ content }) => <NewsItem content={content} />}
    />
  </PopupFrame>
));
