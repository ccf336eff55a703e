import { Label, Layout, type NodeProps, pictures, Sprite } from '#engine';
import { gx, newBuryingPoint, Popup, ROOM } from '#framework';
import type { Room } from '#platform';
import { FittedFish, SeaWindow, type WindowLook } from '#src/room/art/sea-window.tsx';
import { PotPlate } from '#src/room/pots/room-pot.tsx';
import { colors, ItemCell, Panel, propById, text } from '#ui';
import { awardsOf, starsOf, vipOf, WITH_TABLES } from './descriptions.ts';

export const CARD_WIDTH = 315;
export const CARD_HEIGHT = 500;

const TABLES_EVENT = 'A_VELQUIN0114000935';
const events: Record<number, string> = {
  [ROOM.first]: 'A_VELQUIN0114000934',
  [ROOM.poker]: 'A_VELQUIN0114000936',
  [ROOM.dragonBall]: 'A_VELQUIN0114000007',
  [ROOM.stone]: 'A_VELQUIN0119001049',
  [ROOM.pirate]: 'A_VELQUIN0114000006',
};

export function enterRoom({ id, type }: Room) {
  const event = type === WITH_TABLES ? TABLES_EVENT : events[id];
  if (event) newBuryingPoint(event);
  gx.SceneManager.enterGameRoom(id);
}

const showRoomInfoPop = (room: Room) => Popup('RoomIntroducePop').show((pop) => pop.init(room));

/** The room's background picture, or the default sea. */
function groundOf({ extra }: Room) {
  const ground = `floor-${String(extra.background).split(',')[0]}`;
  return pictures.has(ground) ? ground : 'sea';
}

const STRIP_SIZE = 58;

/** Up to two of the room's prizes and one featured fish. A tap opens the room's description. */
function IntroStrip({ room, ...rest }: NodeProps & { room: Room }) {
  const [star] = starsOf(room);
  return (
    <Layout {...rest} gapX={12} width={275} height={64} click={() => showRoomInfoPop(room)}>
      {awardsOf(room)
        .slice(0, 2)
        .map(({ propId }) => (
          <ItemCell picture={propById(propId).icon} size={STRIP_SIZE} />
        ))}
      {star && (
        <Panel picture="item-legend" width={STRIP_SIZE} height={STRIP_SIZE}>
          <FittedFish kind={star.kind} width={46} height={46} />
        </Panel>
      )}
      <Sprite picture="arrow" width={27} height={32} />
    </Layout>
  );
}

/** The column of a card's conditions. Its lines are left-aligned, and the full-width space lines up their colons. */
export const CONDITIONS = { type: 'column', alignX: 'left', width: 164, height: 90 } as const;

/** The room's entry condition, highlighted if the player doesn't meet it. */
export const Condition = ({ string, isMet }: { string: string; isMet: boolean }) => (
  <Label {...text.body} string={string} color={isMet ? colors.text : colors.bad} size={21} lineHeight={27} />
);

/** The parts that all room cards share: the background, the featured fish and the name. */
export function RoomFace({ room, children, ...rest }: NodeProps & { room: Room; look?: WindowLook }) {
  const [star] = starsOf(room);
  return (
    <SeaWindow {...rest} ground={groundOf(room)} width={CARD_WIDTH} height={CARD_HEIGHT}>
      {star && <FittedFish kind={star.kind} width={280} height={204} y={72} />}
      <Label {...text.title} string={room.name} size={42} y={204} fit={270} />
      {children}
    </SeaWindow>
  );
}

interface RoomItemProps {
  room: Room;
  look?: WindowLook;
  /** By default a tap enters the room. */
  click?: () => void;
}

/** A room's card: its fish, its prizes and its entry condition. */
export function RoomItem({ room, look, click = () => enterRoom(room) }: RoomItemProps) {
  const { enterBatteryLv, enterMinMoney } = room;
  const enterVIP = vipOf(room);
  const { ownCannonLevel, coins, vipLevel } = gx.account;
  return (
    <RoomFace room={room} look={look} click={click}>
      <PotPlate roomId={room.id} y={-35} x={10} />
      <Panel picture="well" width={275} height={96} y={-112} opacity={220} />
      <Layout {...CONDITIONS} y={-111}>
        {enterVIP > 0 && <Condition string={`VIP ≥${enterVIP}`} isMet={vipLevel >= enterVIP} />}
        <Condition string={`炮等级：${enterBatteryLv}`} isMet={ownCannonLevel >= enterBatteryLv} />
        {enterMinMoney > 0 && (
          <Condition string={`金\u3000币：${enterMinMoney}`} isMet={coins >= enterMinMoney} />
        )}
      </Layout>
      <IntroStrip room={room} y={-200} />
    </RoomFace>
  );
}
