/*
 * Draws a static help page: a title, a moving picture in its glow, three example results with
 * their payouts, and the rules below them. A digit picks its picture from `SYMBOLS` counting from
 * 1, so 5 shows `SYMBOLS[4]`. Rows stand 108 apart, at y 120, 12 and -96.
 */
import { Label, type NodeProps, RichText, Sprite } from '#engine';
import { SYMBOLS } from '#src/room/awards/shows/mermaid-reel.tsx';
import { FrameWell, Glory, LivingPicture, text } from '#ui';

/** Example results by the reels' digits, and what each pays. */
const RESULTS = [
  { reels: [5, 5, 5], pays: '900倍' },
  { reels: [1, 1, 1], pays: '300倍' },
  { reels: [2, 3, 4], pays: '150倍' },
];

/**
 * Shown as rich text, so the colour tags must stay balanced; the line break makes two lines,
 * spaced by the `lineHeight` of 38.
 */
const EXPLANATION =
  '除人鱼外，每个图案奖励<color=#ffe04a>图案倍数×炮倍</color>的金币\n三个相同的鱼连成一排，<color=#ffe04a>奖励翻倍</color>';

/** Explains the reels of the room's mermaid. */
export const MermaidPage = (props: NodeProps) => (
  <node {...props}>
    <Label {...text.gold} string="瓜分总奖池 金币" size={44} x={165} y={215} />
    <Glory size={380} x={-250} y={15} />
    <LivingPicture picture="fish_meirenyu" width={185} beat={2.4} x={-250} y={25} />
    {RESULTS.map(({ reels, pays }, row) => (
      <FrameWell width={480} height={100} x={165} y={120 - row * 108}>
        {reels.map((digit, index) => (
          <Sprite picture={SYMBOLS[digit - 1]} width={76} height={76} x={-175 + index * 90} />
        ))}
        <Label {...text.gold} string={pays} size={40} x={145} />
      </FrameWell>
    ))}
    <FrameWell width={820} height={112} y={-218}>
      <RichText {...text.body} string={EXPLANATION} lineHeight={38} />
    </FrameWell>
  </node>
);
