/*
 * Schedules four speech-bubble tips for a match, each shown once at most. `startGuide` sets fixed
 * delays for the score, ranking and bullet tips, while the task tip waits for a message that holds
 * a task. The four go through `schedule`, which checks and sets a stored key, waits, and then asks
 * a `place` callback where the tip goes. Positions are worked out at that late moment, in this
 * layer's coordinates, so they follow the layout as it then is.
 */
import {
  build,
  Component,
  delay,
  easings,
  Label,
  type Node,
  type Point,
  removeSelf,
  scaleTo,
  sequence,
} from '#engine';
import { gx } from '#framework';
import { FightTaskInfoMsg } from '#src/room/messages/index.ts';
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import { colors, SpeechBubble, text } from '#ui';
import { holdsTask } from './room.ts';

const SHOW_SECONDS = 3;

/** A bubble's text, where its body lies, and where its tail points. */
const BUBBLES = {
  guideScore: {
    words: '捕鱼即可获得积分',
    body: { x: -150, y: -42 },
    tail: { points: 'right', tailAt: -14 },
  },
  guideShots: { words: '子弹打完即结算', body: { x: 0, y: 0 }, tail: { points: 'left' } },
  guideRank: { words: '点击查看当前排名', body: { x: 0, y: 0 }, tail: { points: 'left' } },
  guideTask: { words: '完成任务赢额外积分', body: { x: 0, y: -62 }, tail: { points: 'up', tailAt: -80 } },
} as const;

interface Tip extends Point {
  name: keyof typeof BUBBLES;
  isMirrored?: boolean;
}

/**
 * Mirroring flips the bubble so that its tail points the other way, and flips the label a second
 * time so that the words still read forwards. The body's offset changes sign as well: for
 * `guideScore`, -150 becomes 150. The root starts at scale 0 and stays unseen until `schedule`
 * scales it up.
 */
function FightGuideTips({ name, x, y, isMirrored }: Tip) {
  const { words, body, tail } = BUBBLES[name];
  const scaleX = isMirrored ? -1 : 1;
  return (
    <node name="FightGuideTips" x={x} y={y} scale={0}>
      <SpeechBubble
        name={name}
        {...tail}
        width={236}
        height={60}
        x={body.x * scaleX}
        y={body.y}
        scaleX={scaleX}
      >
        <Label {...text.gold} size={22} string={words} scaleX={scaleX} />
      </SpeechBubble>
      {name === 'guideRank' && <HandTap color={colors.gold} x={-200} />}
    </node>
  );
}

const isDue = (key: string) => !gx.GameManager.getItem(key);

/** Points out the score, the ranking, the hunt and the bullets, each once per account. */
export class FightGuideLayer extends Component {
  startGuide(rankButton: Node, taskPanel: Node) {
    this.schedule('FIGHT_GUIDE_SCORE', 8, () => this.scoreTip());
    this.schedule('FIGHT_GUIDE_RANK', 35, () => {
      const { x, y } = this.node.pointFrom(rankButton);
      return { name: 'guideRank', x: x + 200, y };
    });
    // Checked here to spare a listener that has nothing left to do; `schedule` checks again, so
    // later task messages add no second tip.
    if (isDue('FIGHT_GUIDE_TASK')) this.waitForTask(taskPanel);
    this.schedule('FIGHT_GUIDE_SHOTS', 250, () => this.shotsTip());
  }

  private waitForTask(panel: Node) {
    const place = (): Tip => {
      const { x, y } = this.node.pointFrom(panel);
      // The tip stands below and to the right of the panel's origin, with its tail pointing up.
      return { name: 'guideTask', x: x + 200, y: y - 50 };
    };
    gx.WSLinkManager?.on(
      FightTaskInfoMsg,
      (task) => holdsTask(task) && this.schedule('FIGHT_GUIDE_TASK', task.timeStart + 2, place),
      this,
    );
  }

  /** A tip counts as shown from now on, even if the player leaves before its time. */
  private schedule(key: string, seconds: number, place: () => Tip | undefined) {
    if (!isDue(key)) return;
    gx.GameManager.setItem(key, true);
    this.after(seconds, () => {
      const tip = place();
      if (!tip) return;
      const node = this.node.addChild(build(FightGuideTips(tip)));
      node.run(scaleTo(0.25, 1, easings.back.out));
      // Runs alongside the growth, so of the 3 seconds the tip has its full size for 2.75.
      node.run(sequence(delay(SHOW_SECONDS), removeSelf()));
    });
  }

  /**
   * Gives undefined while the player has no battery; the tip is then dropped, and its key stays
   * set.
   */
  private ownLabel(name: 'labelPoints' | 'labelBullets') {
    const label = gx.ControlManager?.battery?.assets[name];
    return label && this.node.pointFrom(label.node);
  }

  private scoreTip(): Tip | undefined {
    const at = this.ownLabel('labelPoints');
    return at && { name: 'guideScore', x: at.x + (at.x < 0 ? 160 : -20), y: at.y + 60, isMirrored: at.x < 0 };
  }

  private shotsTip(): Tip | undefined {
    const at = this.ownLabel('labelBullets');
    // Keeps the bubble towards the middle: a label at x -400 puts the tip at -100 with its tail to
    // the left, one at 400 puts it at 220, mirrored.
    return at && { name: 'guideShots', x: at.x + (at.x < 0 ? 300 : -180), y: at.y, isMirrored: at.x >= 0 };
  }
}
