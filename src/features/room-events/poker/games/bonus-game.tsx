import { bus, Component, Digits, GAME_HIDE, Label, type Node, type Parts, Sprite } from '#engine';
import { closePopup, gx, Popup, Prefaber, Sound } from '#framework';
import { COIN, type PendingCredit } from '#platform';
import { HelpButton, SecondsCounter, text } from '#ui';

const PICK_SECONDS = 15;
/** The countdown shows from this second on. */
const WARNING_SECONDS = 5;
const PRIZE_SCALE = 0.66;
/** How long the prize's animation lasts. */
const PRIZE_SECONDS = 3.6;

/** What the two bonus games share. They only present coins that the server has granted, and always pay them in full. */
export abstract class BonusGame extends Component {
  mainView!: Node;
  timer!: Node;
  secondsLeft!: Digits;
  protected abstract readonly music: string;
  protected abstract readonly resultSound: string;
  protected abstract readonly rulePop: 'PokerColorGameRulePop' | 'PokerQueenGifRulePop';
  /** False before `init`, and once the result has begun. */
  protected isPicking = false;
  private coins = 0;
  private credit?: PendingCredit;
  private readonly countdown = new SecondsCounter(this, (left) => {
    this.timer.active = left <= WARNING_SECONDS;
    this.secondsLeft.string = left;
  });
  private rules?: Component;

  /** Ends the game without the remaining picks. */
  protected abstract onTimeout(): void;

  override onLoad() {
    Sound.playMusicStress(this.music);
    if (gx.ControlManager) gx.ControlManager.sendPeriod = 0;
    this.listen(bus, GAME_HIDE, () => closePopup(this));
  }

  override onDestroy() {
    Sound.stopMusicStress(this.music);
    if (this.rules?.isValid) closePopup(this.rules);
  }

  /** The back key skips to the prize. */
  onGameBack() {
    this.timeOut();
  }

  showRules() {
    this.stopCountdown();
    Popup(this.rulePop)
      .finally(() => this.isValid && this.restartCountdown())
      .show((rules) => {
        this.rules = rules;
      });
  }

  protected begin(coins: number, credit: PendingCredit) {
    this.coins = coins;
    this.credit = credit;
    this.isPicking = true;
    this.restartCountdown();
  }

  protected endPicking() {
    this.isPicking = false;
    this.stopCountdown();
  }

  protected restartCountdown() {
    this.stopCountdown();
    if (this.isPicking) this.countdown.countDown(PICK_SECONDS, () => this.timeOut(), { showsZero: true });
  }

  protected showAward() {
    Sound.playSound(this.resultSound);
    this.credit?.pay([{ propId: COIN, propNum: this.coins }]);
    Prefaber('PrizePop')
      .attachTo(this.node)
      .load((prize) => {
        prize.node.scale = PRIZE_SCALE;
        prize.show('bigWin', this.coins, true);
      });
    this.after(PRIZE_SECONDS, () => closePopup(this));
  }

  private stopCountdown() {
    this.countdown.stop();
    this.timer.active = false;
  }

  private timeOut() {
    if (!this.isPicking) return;
    this.endPicking();
    this.onTimeout();
  }
}

interface GameBoardProps {
  game: BonusGame;
  part: Parts<BonusGame>;
  picture: string;
  title: string;
}

/** A game's background with its title, its rule button and its countdown. */
export const GameBoard = ({ game, part, picture, title }: GameBoardProps) => (
  <Sprite picture={picture} width={1000} height={640}>
    <Label
      {...text.title}
      outline={{ color: 0x3e0c06, width: 10 }}
      color={0xfff3a8}
      size={48}
      string={title}
      y={270}
    />
    <HelpButton name="rules" size={76} x={440} y={240} click={() => game.showRules()} />
    <Sprite
      nodeRef={part.timer}
      picture="menu-round-red"
      width={92}
      height={96}
      x={-440}
      y={240}
      active={false}
    >
      <Digits ref={part.secondsLeft} font="gold" size={56} y={3} />
    </Sprite>
  </Sprite>
);
