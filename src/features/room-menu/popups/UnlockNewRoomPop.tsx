/*
 * Presents a newly opened room with a one-second entrance, followed by endlessly turning rays.
 * `init` stores the room, builds the invitation and starts the first clip. When that clip has run
 * to its end, its callback starts the second one and reveals the close and go buttons, which begin
 * inactive. The go button therefore can't be pressed before `init` has set the room.
 */
import { build, type Clip, Clips, Component, easings, Label, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, ROOM, Sound } from '#framework';
import { FittedFish, SeaWindow } from '#src/room/art/sea-window.tsx';
import type { FishKind } from '#src/room/fish/kinds.ts';
import { CloseButton, colors, PushButton, Sparkles, text } from '#ui';

/**
 * A room without an entry is shown without a fish.
 */
const STARS: Record<number, FishKind> = {
  [ROOM.blueHole]: 'fish_qilinjushou',
  [ROOM.shipwreck]: 'fish_yuangujulong',
  [ROOM.dragonPalace]: 'fish_shenhaijulong',
};

/**
 * The track keys are paths of node names inside `Invitation`, so renaming a node there means
 * changing its key here. The parts overlap: the window grows until 0.4 s, the star from 0.3 to 0.8
 * s, and the title shrinks from 2.5 to 1 between 0.6 and 1 s.
 */
const opening: Clip = {
  name: 'tanchu',
  tracks: {
    'window/scale': [
      [0, 0.3],
      [0.4, 1, easings.back.out],
    ],
    'window/star/scale': [
      [0.3, 0],
      [0.8, 1, easings.back.out],
    ],
    'title/scale': [
      [0.6, 2.5],
      [1, 1, easings.back.out],
    ],
    'title/opacity': [
      [0.6, 0],
      [0.8, 255],
    ],
  },
};

/**
 * A full turn in 20 s is 18 degrees per second. Ending on 360 makes each repeat start where the
 * last one stopped, without a jump.
 */
const idle: Clip = {
  name: 'daiji',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    'rays/rotation': [
      [0, 0],
      [20, 360],
    ],
  },
};

const Invitation = ({ roomId, name, star }: { roomId: number; name: string; star?: FishKind }) => (
  <Clips clips={[opening, idle]} y={20}>
    <Sprite name="rays" picture="rays" width={1000} height={1000} color={0xffd84a} opacity={130} />
    <SeaWindow name="window" look="window-gold" ground={`floor-${roomId}`} width={720} height={420}>
      <node name="star" y={20}>
        {star && <FittedFish kind={star} width={560} height={320} />}
      </node>
      <Label {...text.title} string={name} size={54} y={-152} fit={600} />
      <Sparkles width={720} height={420} count={10} />
    </SeaWindow>
    <Label
      {...text.title}
      name="title"
      string="新渔场已解锁"
      size={64}
      color={colors.gold}
      outline={{ color: colors.brown, width: 12 }}
      y={236}
    />
  </Clips>
);

/** Invites the player to a room that their cannon has just opened. */
export class UnlockNewRoomPop extends Component {
  readonly outsideClose = false;
  closeBtn!: Node;
  goBtn!: Node;
  private roomId = 0;

  init(roomId: number) {
    this.roomId = roomId;
    const name = gx.account.roomConfig.getRoomConfigById(roomId)?.name ?? '';
    const invitation = build(<Invitation roomId={roomId} name={name} star={STARS[roomId]} />);
    const clips = this.node.addChild(invitation, -1).getComponent(Clips)!;
    Sound.playSound('sCannonUnlock');
    clips.play(opening.name, {
      onEnd: (completed) => {
        // An interrupted opening neither starts the rays nor reveals the buttons.
        if (!completed) return;
        clips.play(idle.name);
        this.closeBtn.active = this.goBtn.active = true;
      },
    });
  }

  goPlay() {
    gx.SceneManager.enterGameRoom(this.roomId);
    closePopup(this);
  }
}

export default screen(UnlockNewRoomPop, (pop, part) => (
  <node width={760} height={620}>
    <CloseButton nodeRef={part.closeBtn} x={352} y={222} active={false} />
    <PushButton
      nodeRef={part.goBtn}
      text="立即前往"
      width={280}
      height={92}
      y={-256}
      active={false}
      click={() => pop.goPlay()}
    />
  </node>
));
