/*
 * Shows one period's salary: what the level pays at most, how far the prestige has come, and a
 * button to claim it. `onFilled` sets the parts that depend only on the period, and `show` fills
 * in the amounts each time the owner has a new record. A successful claim returns to the owner
 * through `onClaimed`, and the owner is expected to call `show` again.
 */
import { Component, Label, type ProgressBar, Sprite, screen } from '#engine';
import { gx, Linker } from '#framework';
import { ClaimButton, type ClaimControl, HelpButton, Meter, Panel, text } from '#ui';
import type { Period, Salary } from './salary.ts';

/**
 * `type` is the number that the award request sends for the period. `upcoming` is the caption used
 * while nothing from the last period is due.
 */
const PERIODS = {
  week: { type: 1, title: '每周俸禄', upcoming: '下周可领金币：', card: 'card', picture: 'coins-2' },
  month: { type: 2, title: '每月俸禄', upcoming: '下月可领金币：', card: 'card-epic', picture: 'coins-4' },
};

/** One period's salary with its progress and its claim button. */
export class SalaryView extends Component {
  title!: Label;
  card!: Sprite;
  picture!: Sprite;
  full!: Label;
  nextFull!: Label;
  meter!: ProgressBar;
  coins!: Label;
  claimButton!: ClaimControl;
  /**
   * Must be set from the props by the time `onFilled` runs, which picks the title and pictures by
   * it.
   */
  period: Period = 'week';
  onRules?: () => void;
  onClaimed?: () => void;

  override onFilled() {
    const { title, card, picture } = PERIODS[this.period];
    this.title.string = title;
    this.card.picture = card;
    this.picture.picture = picture;
  }

  show({ isDue, full, nextFull, prestige, required, coins }: Salary) {
    const { type, upcoming } = PERIODS[this.period];
    this.full.string = full;
    this.nextFull.string = nextFull;
    // A level without a row requires 0, and dividing by that would give NaN. With 400000 of 560000
    // the meter stands at about 0.71.
    this.meter.progress = required ? prestige / required : 0;
    this.meter.node.find('text', Label)!.string = `${prestige}/${required}`;
    // The brackets matter: without them, the coins would be added only to the `upcoming` caption.
    this.coins.string = (isDue ? '当前可领金币：' : upcoming) + coins;
    // Set anew at each `show`, so the button locks once the record says that the salary was
    // claimed. A due salary of 0 coins stays locked too.
    this.claimButton.setClaim({
      state: isDue && coins ? 'ready' : 'locked',
      request: () => Linker('GetAccountPrivilegesAward', { type }).showLoading(true),
      onClaimed: (reply) => {
        // The award is shown from the reply first; the callback then lets the owner reload the
        // record.
        gx.PopupManager.showAwardTipsByData(reply);
        this.onClaimed?.();
      },
    });
  }
}

export const SalaryCard = screen(SalaryView, (view, part) => (
  <Panel ref={part.card} picture="card" width={470} height={400}>
    <Label {...text.title} ref={part.title} y={152} />
    <HelpButton name="help" x={184} y={150} click={() => view.onRules?.()} />
    <Sprite picture="halo" width={160} height={160} x={-152} y={66} />
    <Sprite ref={part.picture} width={112} height={112} x={-152} y={66} />
    <Label {...text.count} size={20} string="当前等级最高可领取：" anchorX={1} x={122} y={82} />
    <Label {...text.gold} ref={part.full} string="-" anchorX={0} x={116} y={82} fit={100} />
    <Label {...text.count} size={20} string="下级最高可领取：" anchorX={1} x={122} y={38} />
    <Label {...text.count} ref={part.nextFull} string="-" size={24} anchorX={0} x={116} y={38} fit={100} />
    <Meter ref={part.meter} look="gold" text="-" width={410} height={36} y={-26} />
    <Label {...text.gold} ref={part.coins} string="当前可领金币：-" y={-76} fit={410} />
    <ClaimButton ref={part.claimButton} texts={{ locked: '领取' }} width={200} y={-140} />
  </Panel>
));
