/*
 * Draws the chat panel's lines through a recycling list. `show` and `add` change `records` first
 * and then give the list its new count; the list calls back for a row, which reads its record by
 * index. Both end by scrolling to the newest line, whereas `clear` leaves the list empty without
 * the notice.
 */
import { Component, type Node, screen } from '#engine';
import { EmptyNotice, ListView, Panel } from '#ui';
import ChatRow, { CHAT_ITEM_WIDTH, type ChatItem } from './ChatItem.tsx';
import type { ChatConnection } from './chat-connection.ts';
import type { ChatRecord } from './messages.ts';

const SCROLL_SECONDS = 0.3;

/** The lines of the chat panel's channel, oldest first. */
export class ChatLines extends Component {
  list!: ListView;
  emptyNotice!: Node;
  connection!: ChatConnection;
  private records: ChatRecord[] = [];

  override onLoad() {
    this.list.updateItemEvent = (row, index) =>
      row.getScript<ChatItem>()?.show(this.records[index]!, this.connection.channel);
  }

  /** Replaces all lines. */
  show(records: ChatRecord[]) {
    // Keeps the caller's array itself rather than a copy, so `add` later pushes onto that same
    // array. `clear` swaps in a new one instead of emptying it.
    this.records = records;
    this.list.init(records.length);
    this.showNewest();
  }

  add(record: ChatRecord) {
    this.records.push(record);
    this.list.setTotalCount(this.records.length);
    this.showNewest();
  }

  /** Removes all lines, without saying that there are none. */
  clear() {
    this.records = [];
    this.list.init(0);
    this.emptyNotice.active = false;
  }

  private showNewest() {
    this.emptyNotice.active = !this.records.length;
    this.list.scrollToBottom(SCROLL_SECONDS);
  }
}

export const ChatLinesView = screen(ChatLines, (_, part) => (
  <node>
    <Panel picture="well" width={CHAT_ITEM_WIDTH + 14} height={474} />
    <EmptyNotice nodeRef={part.emptyNotice} notice="还没有人发言，来打个招呼吧" active={false} />
    <ListView ref={part.list} itemTemplate={ChatRow} itemSpace={2} width={CHAT_ITEM_WIDTH} height={458} />
  </node>
));
