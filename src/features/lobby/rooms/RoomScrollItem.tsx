import {
  build,
  Component,
  defineEvent,
  easings,
  Layout,
  moveTo,
  type Node,
  redraw,
  screen,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  type Touch,
} from '#engine';
import { gx } from '#framework';
import type { Room } from '#platform';
import { PotPlate } from '#src/room/pots/room-pot.tsx';
import { Panel } from '#ui';
import { vipOf } from './descriptions.ts';
import { CARD_HEIGHT, CARD_WIDTH, CONDITIONS, Condition, enterRoom, RoomFace } from './room-item.tsx';

/** Sent from the card's node while it is dragged, when the drag ends, and when it is tapped. */
export const ITEM_TOUCH_MOVE = defineEvent<Touch>('item-touch-move');
export const ITEM_TOUCH_END = defineEvent<Touch>('item-touch-end');
export const ITEM_CLICK = defineEvent<Touch>('item-click');

/** A touch that moves further sideways than this is a drag. */
const TAP_SLACK = 2;
/** The look of a card that is its own width or more from the centre. */
const FAR_SCALE = 0.75;
const FAR_SHADE = 170;
const SLIDE_SECONDS = 0.15;
/** The conditions slide out from behind the card. */
const HIDDEN_Y = -180;
const SHOWN_Y = -298;

/** A room's card for a carousel, whose centre is at x = 0 of the card's parent. The carousel moves the card. */
export class RoomScrollItem extends Component {
  private room?: Room;
  private details?: { shade: Node; pot: Node; conditions: Node };
  private isCentred = false;
  private isDragged = false;

  override onLoad() {
    const { node } = this;
    this.listen(node, TOUCH_START, () => {
      this.isDragged = false;
    });
    this.listen(node, TOUCH_MOVE, ({ detail }) => {
      this.isDragged ||= Math.abs(detail.point.x - detail.start.x) > TAP_SLACK;
      if (this.isDragged) node.emits(ITEM_TOUCH_MOVE, detail);
    });
    this.listen(node, TOUCH_END, ({ detail }) => {
      node.emits(this.isDragged ? ITEM_TOUCH_END : ITEM_CLICK, detail);
      if (!this.isDragged && this.room) enterRoom(this.room);
    });
    this.listen(node, TOUCH_CANCEL, ({ detail }) => {
      if (this.isDragged) node.emits(ITEM_TOUCH_END, detail);
    });
  }

  init(room: Room) {
    const { node } = this;
    this.room = room;
    this.isCentred = false;
    const conditions = redraw(node, <Conditions room={room} />);
    node.addChild(build(<RoomFace room={room} />));
    // Inactive, so that the pot is first requested when the card reaches the centre.
    const pot = node.addChild(
      build(
        <node active={false}>
          <PotPlate roomId={room.id} x={10} y={-180} />
        </node>,
      ),
    );
    const shade = node.addChild(build(<Panel picture="well" width={CARD_WIDTH} height={CARD_HEIGHT} />));
    this.details = { shade, pot, conditions };
    this.update();
  }

  override update() {
    if (!this.details) return;
    const { shade, pot, conditions } = this.details;
    const distance = Math.min(1, Math.abs(this.node.x) / CARD_WIDTH);
    this.node.scale = 1 - (1 - FAR_SCALE) * distance;
    shade.opacity = FAR_SHADE * distance;

    const isCentred = distance < 0.5;
    if (isCentred === this.isCentred) return;
    this.isCentred = isCentred;
    pot.active = isCentred;
    conditions.stopActions();
    conditions.y = HIDDEN_Y;
    if (isCentred) conditions.run(moveTo(SLIDE_SECONDS, 0, SHOWN_Y, easings.back.out));
  }
}

function Conditions({ room }: { room: Room }) {
  const { enterBatteryLv, enterMinMoney } = room;
  const enterVIP = vipOf(room);
  const { ownCannonLevel, coins, vipLevel } = gx.account;
  return (
    <Panel picture="well" width={275} height={96} y={HIDDEN_Y}>
      <Layout {...CONDITIONS}>
        {enterVIP > 0 && <Condition string={`vip >=${enterVIP}`} isMet={vipLevel >= enterVIP} />}
        <Condition string={`炮等级 ：${enterBatteryLv}`} isMet={ownCannonLevel >= enterBatteryLv} />
        {enterMinMoney > 0 && (
          <Condition string={`金\u3000币 ：${enterMinMoney}`} isMet={coins >= enterMinMoney} />
        )}
      </Layout>
    </Panel>
  );
}

export default screen(RoomScrollItem, () => <node width={CARD_WIDTH} height={CARD_HEIGHT} />);
