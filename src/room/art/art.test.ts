/*
 * Checks the fish art against the table of kinds: the proportions of the picture files, how far
 * each motion bends its mesh, and how FishPicture handles turns and hits. The first two tests
 * collect the offending kinds and compare them with an empty list, so a failure names them.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { Node, stage } from '#engine';
import { addPictures } from '#ui';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import { FishPicture } from './fish-picture.ts';
import { fishMotions } from './motions.ts';

const kinds = (Object.keys(fishKinds) as FishKind[]).filter((kind) => kind !== 'fish_shoal');
const folder = join(import.meta.dirname, '../../../assets/pictures/room');

/** The proportions of each modelled picture, by name. */
const pictures = new Map(
  readdirSync(folder)
    .filter((file) => file.endsWith('.webp'))
    .map((file) => {
      // An extended WebP header holds the canvas width minus one in 24 bits at byte 24, and the
      // height likewise at byte 27. The simple formats lack these fields and would give a
      // meaningless ratio.
      const head = readFileSync(join(folder, file)).subarray(0, 30);
      return [file.split('@')[0], (head.readUIntLE(24, 3) + 1) / (head.readUIntLE(27, 3) + 1)] as const;
    }),
);

test('every kind has a picture of its own, which its size does not distort', () => {
  const wrong = kinds.filter((kind) => {
    const { width, height } = fishKinds[kind];
    // A missing picture counts as 0 and fails. For 218 by 116 the ratio is 1.88, so about 1.77 to
    // 1.99 passes.
    return !(Math.abs((pictures.get(kind) ?? 0) / (width / height) - 1) < 0.06);
  });
  expect(wrong).toEqual([]);
});

test('no motion displaces a vertex too far', () => {
  const far = kinds.filter((kind) => {
    const { width, height, motion } = fishKinds[kind];
    const { columns, rows, move } = fishMotions[motion];
    // Two units of time, because some motions sway at half speed and repeat only after two.
    for (let time = 0; time < 2; time += 0.05) {
      for (let i = 0; i < (columns + 1) * (rows + 1); i++) {
        const place = {
          x: (i % (columns + 1)) / columns - 0.5,
          y: Math.floor(i / (columns + 1)) / rows - 0.5,
        };
        // The motion changes the point in place, so it gets a copy and the original stays for
        // comparison.
        const point = { ...place };
        move(point, time, width / height);
        // As a fraction of the width.
        if (!(Math.hypot(point.x - place.x, ((point.y - place.y) * height) / width) < 0.26)) return true;
      }
    }
    return false;
  });
  expect(far).toEqual([]);
});

test('a fish rolls over when it turns back, and stays red for half a second after its last hit', () => {
  addPictures();
  const picture = stage.root.addChild(new Node()).addComponent(FishPicture, { kind: 'fish_shayu' });
  expect([picture.node.width, picture.node.height]).toEqual([218, 116]);
  picture.head(-1, 0);
  expect(Math.abs(picture.turn)).toBe(180);
  const isHitAfter = (seconds: number) => {
    stage.step(seconds);
    return picture.isHit;
  };
  picture.showHit();
  expect([0.2, 0.2].map(isHitAfter)).toEqual([true, true]);
  // A second hit after 0.4 seconds restarts the half second; otherwise the next check, at 0.6,
  // would already be false.
  picture.showHit();
  expect([0.2, 0.2, 0.2].map(isHitAfter)).toEqual([true, true, false]);
});
