/*
 * Plays the first 30 seconds in several rooms with the guides on, and samples the scene four times
 * a second for texts covered by another text's plate. The tree walk yields parents before children
 * and earlier siblings before later ones, so a text is compared only with those that follow it.
 * Overlaps are counted per pair of texts, while a separate set of seen texts shows that the
 * expected announcements really came up.
 */
import { expect, test } from 'vitest';
import { CountingText, Digits, type Node, type Rect, Sprite, stage } from '#engine';
import { gx } from '#framework';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { arriveInLobby } from '../../../../test/session.ts';

/** A text, and the plate behind it, which hides what lies below. */
interface SeaText {
  text: string;
  box: Rect;
  plate: Rect;
}

/** How far texts may reach into each other, and for how many samples: a banner may pass a button. */
const TOLERANCE = 6;
const SAMPLES = 3;

/**
 * The smaller of the overlaps in x and y, negative when the boxes are apart. Spans 0–100 and
 * 90–150 overlap by 10 in x; with 30 in y the depth is 10, above the tolerance.
 */
const depth = (a: Rect, b: Rect) =>
  Math.min(
    Math.min(a.x + a.width, b.x + b.width) - Math.max(a.x, b.x),
    Math.min(a.y + a.height, b.y + b.height) - Math.max(a.y, b.y),
  );

/**
 * Cuts in x only. A box wholly beside the mask gets a negative width, which textsBelow then skips.
 */
const clip = (box: Rect, mask: Rect): Rect => {
  const x = Math.max(box.x, mask.x);
  return { ...box, x, width: Math.min(box.x + box.width, mask.x + mask.width) - x };
};

/** The visible texts but for those of the fish, which swim below everything. */
function* textsBelow(node: Node, mask?: Rect): Generator<SeaText> {
  // Returning here drops the whole subtree, not just this node.
  if (!node.active || node.opacity < 60 || node === gx.FishManager?.node) return;
  const label = node.getComponent(CountingText);
  if (label?.string && !(label instanceof Digits)) {
    const box = mask ? clip(node.worldBox, mask) : node.worldBox;
    const { parent } = node;
    const plate = parent?.getComponent(Sprite) ? parent.worldBox : box;
    if (box.width > 0) yield { text: label.string, box, plate };
  }
  for (const child of node.children) yield* textsBelow(child, node.clipsTouches ? node.worldBox : mask);
}

function hiddenTexts() {
  const texts = [...textsBelow(stage.scene!)];
  return texts.flatMap(({ text, box }, index) =>
    texts
      .slice(index + 1)
      .filter((upper) => upper.plate !== box && depth(upper.plate, box) > TOLERANCE)
      .map((upper) => `"${upper.text}" over "${text}"`),
  );
}

test.each([1, 2, 5, 7, 9])('in room %d, no hint, banner or sign is printed over another', async (roomId) => {
  const { game, account } = await arriveInLobby({
    guides: true,
    prepare(player) {
      player.change({ coin: 1e7, jewel: 100 }, { cannonLevel: roomId === 1 ? 10 : 1000 });
      // These guides darken the rest of the room.
      Object.assign(player.preferences, { showPearlGuideActor: '1', POKER_GUID: 'true' });
    },
  });
  account.statusData.guideSwitch = true;
  goToRoom(roomId);
  await game.until(() => gx.CannonManager?.own?.data);
  const own = { ...gx.scene.CannonManager.own!.data!, vipLevel: 8 };
  const effects = gx.scene.EffectManager;
  const seen = new Set<string>();
  const hidden: Record<string, number> = {};
  // Keyed by seconds. Steps of 0.25 add up without rounding error, so the loop hits each key
  // exactly.
  const events: Record<number, () => void> = {
    8: () => effects.onVipEnter(own),
    9: () => effects.onPirateMysteriousEventComing(),
    10: () => effects.onGodEnter({ ...own, userId: 1, userName: '海神一号', title: 1 }),
    11: () => effects.onShoalComing(),
  };
  for (let time = 0; time < 30; time += 0.25) {
    events[time]?.();
    await game.step(0.25);
    for (const text of game.texts()) seen.add(text);
    for (const pair of hiddenTexts()) hidden[pair] = (hidden[pair] ?? 0) + 1;
  }
  expect([...seen]).toEqual(
    expect.arrayContaining(['点击或者长按屏幕任意位置即可开炮', '神秘事件', '海神', '鱼潮来袭']),
  );
  // The samples of a pair add up over the whole run, even when they are not consecutive.
  expect(Object.keys(hidden).filter((pair) => hidden[pair]! >= SAMPLES)).toEqual([]);
});
