/*
 * Plays the suit table: eight cards lie face down, and the player turns over three. The outcome is
 * fixed before the first tap, because init chooses the hand from the pattern it is given and pick
 * deals it out in order, whichever cards are tapped. After the third card the result view shows
 * the hand before the award, while a timeout goes straight to the award. FaceDownCard fills the
 * closed set as the screen is built, and pick and lockCards rely on it to know which cards are
 * left.
 */
import {
  Button,
  build,
  Clips,
  call,
  delay,
  fadeIn,
  fadeOut,
  Label,
  type Node,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { rand, Sound, shuffle } from '#framework';
import { PendingCredit } from '#platform';
import { Burst } from '#src/room/awards/burst.ts';
import { colors, Panel, Sparkles, TitleRibbon, text } from '#ui';
import { CARD_PICTURES, SUIT_TABLE } from '../cards.ts';
import { cardClips } from '../clips.ts';
import { BonusGame, GameBoard } from './bonus-game.tsx';
import { CARD_SIZE, PlayingCard } from './playing-card.tsx';

const CARDS = 8;
const PER_ROW = 4;
const HAND = 3;

interface Pattern {
  patternGroupName: string;
  /** Hands such as "11,12,13". */
  patternGroupDetail: string[];
}

/** Stands in for a pattern that this client doesn't know. */
const UNKNOWN_PATTERN: Pattern = { patternGroupName: '幸运牌型', patternGroupDetail: ['1,20,37'] };

/** The suit table: whichever three cards the player turns over, they show the pattern that the server has drawn. */
export class PokerColorGame extends BonusGame {
  readonly outsideClose = false;
  resultView!: Node;
  resultTitle!: Label;
  resultCards!: Node;
  burst!: Burst;
  /** The cards that are still face down. */
  readonly closed = new Set<Clips>();
  protected readonly music = 'mPokerColorGame';
  protected readonly resultSound = 'sPokerColorGameResult';
  protected readonly rulePop = 'PokerColorGameRulePop';
  private hand: number[] = [];

  init(pattern: Pattern | undefined, coins: number, credit = new PendingCredit()) {
    const { patternGroupName, patternGroupDetail: hands } = pattern ?? UNKNOWN_PATTERN;
    this.resultTitle.string = patternGroupName;
    // A pattern may list several hands. One is taken at random and its cards are shuffled, so the
    // order in which they turn up varies.
    this.hand = shuffle(hands[rand(0, hands.length - 1)]!.split(',').map(Number));
    for (const [index, number] of this.hand.entries()) {
      // side runs through -1, 0 and 1, which fans the cards out: x is -160, 0 and 160, and the
      // outer two are lowered by 16 and tilted by 10 degrees.
      const side = index - 1;
      const card = <PlayingCard number={number} x={side * 160} y={side ? -16 : 0} rotation={side * 10} />;
      this.resultCards.addChild(build(card));
    }
    this.begin(coins, credit);
  }

  pick(card: Clips) {
    // delete doubles as the test: it returns false for a card that is already open, so a second
    // tap changes nothing.
    if (!this.isPicking || !this.closed.delete(card)) return;
    // The first pick leaves 7 closed, so opened is 1 and the card shows hand[0].
    const opened = CARDS - this.closed.size;
    card.node.parent!.getComponent(Button)!.disabled = true;
    card.node.find('kaipai_01')!.addChild(build(<PlayingCard number={this.hand[opened - 1]!} />));
    card.node.find('texiao')!.active = false;
    card.play('fanpai01');
    Sound.playSound('sPokerColorGameFlip');
    // With one pick to go, the six cards left begin to glow.
    if (opened === HAND - 1) for (const other of this.closed) other.play('fanpai02');
    if (opened < HAND) return this.restartCountdown();
    this.endPicking();
    this.lockCards();
    // fanpai01 takes 0.3 seconds, so the third card finishes turning before the result appears.
    this.after(0.3, () => this.showResult());
  }

  protected onTimeout() {
    this.lockCards();
    this.mainView.run(fadeOut(0.1));
    this.showAward();
  }

  private lockCards() {
    for (const card of this.closed) {
      card.stop();
      card.node.find('texiao')!.active = false;
      card.node.parent!.getComponent(Button)!.disabled = true;
    }
  }

  private showResult() {
    this.burst.play({ x: 0, y: 0 });
    this.mainView.run(fadeOut(0.1));
    // The award comes 2.4 seconds in, after 0.1 of delay, 0.3 of fading in and 2 of showing the
    // hand.
    this.resultView.run(
      sequence(
        delay(0.1),
        fadeIn(0.3),
        delay(2),
        call(() => this.showAward()),
        fadeOut(0.1),
      ),
    );
  }
}

function FaceDownCard({ game, index }: { game: PokerColorGame; index: number }) {
  let card: Clips;
  // The ref has to run before the first click, because the click handler reads card only when it
  // is called.
  const keep = (it: Clips) => {
    card = it;
    game.closed.add(it);
  };
  return (
    <Button
      name={`place-${index}`}
      {...CARD_SIZE}
      x={((index % PER_ROW) - (PER_ROW - 1) / 2) * 166}
      y={index < PER_ROW ? 108 : -96}
      click={() => game.pick(card)}
    >
      <Clips ref={keep} clips={cardClips}>
        <Panel name="texiao" picture="ring-light" width={172} height={220} color={colors.gold} opacity={0} />
        <Sprite name="back" picture="poker-back" {...CARD_SIZE} />
        <node name="kaipai_01" scaleX={0} />
      </Clips>
    </Button>
  );
}

export default screen(PokerColorGame, (game, part) => (
  <node width={1000} height={640}>
    <node ref={part.mainView}>
      <GameBoard game={game} part={part} picture="poker-table" title={SUIT_TABLE.name} />
      {Array.from({ length: CARDS }, (_, index) => (
        <FaceDownCard game={game} index={index} />
      ))}
      <Label {...text.gold} string="请翻开3张牌，牌型越稀有，奖励越丰厚" y={-222} />
    </node>
    <node ref={part.resultView} opacity={0}>
      <Sprite picture="halo" width={1200} height={800} color={0x2fc078} />
      <Sprite picture="rays" width={860} height={860} color={0xffe27a} />
      <node ref={part.resultCards} scale={1.3} y={-50} />
      <TitleRibbon width={560} y={170} titleRef={part.resultTitle} />
      <Sparkles width={700} height={460} count={12} />
    </node>
    <Burst
      ref={part.burst}
      look={{ pictures: CARD_PICTURES, count: 24, size: 64, reach: 620, light: 0xffe27a }}
    />
  </node>
));
