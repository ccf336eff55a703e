/*
 * Lets the player pick a number of cards with a slider or a stepper, and uses them up with one
 * request. Both controls end in `choose`, which limits the count and redraws the slider and the
 * label, so the three stay in step. A refresh of the account runs `choose` again with the same
 * count, since the number held may have changed.
 */
import { Component, clamp, Label, screen } from '#engine';
import { gx, Linker, passesChecks, RequestLock, Sound, Toast } from '#framework';
import { EVENT_REFRESH_ACCOUNT, type Prop } from '#platform';
import { PushButton, SlideBar, type SlideProgress, Stepper, text } from '#ui';

/** Chooses how many VIP experience cards to use, and uses them. */
class VipCardView extends Component {
  slider!: SlideProgress;
  amount!: Label;
  prop?: Prop;
  private chosen = 0;
  private readonly lock = new RequestLock();

  /**
   * Counts as 0 until `prop` is set, so the view also works without one.
   */
  private get held() {
    return this.prop?.propNum ?? 0;
  }

  override onLoad() {
    this.choose(0);
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.choose(this.chosen));
  }

  choose(count: number) {
    const { held } = this;
    this.chosen = clamp(count, 0, held);
    // The check avoids 0 / 0 when no cards are held. With 3 of 12 chosen, the progress is 0.25.
    this.slider.progress = held ? this.chosen / held : 0;
    this.amount.string = `数量${this.chosen}/${held}`;
  }

  onSlide(progress: number) {
    // Snaps to whole cards: 0.4 of 7 held is 2.8, so 3 are chosen and the slider moves to 3 / 7.
    this.choose(Math.round(progress * this.held));
  }

  onStep(step: number) {
    this.choose(this.chosen + step);
  }

  onUse() {
    const { prop, held, chosen } = this;
    const isValid = passesChecks(
      held <= 0 && '暂时没有经验券哦!',
      chosen <= 0 && '请设置需要使用的数量!',
      chosen > held && '当前使用的数量已超出您拥有的数量!',
    );
    if (!prop || !isValid) return;
    const account = gx.account;
    Linker('GetSendVipProp', { propId: prop.propId, propNum: chosen })
      .holding(this.lock)
      .request(({ vipLevel, recharge }) => {
        // Uses the count from before the request, since the response may have updated it already.
        account.onPropsChange([{ propId: prop.propId, propNum: held - chosen }]);
        account.vipExp = recharge;
        account.vipLevel = vipLevel;
        Toast('使用成功').show();
        Sound.playSound('sAcceptAward');
        if (this.isValid) this.choose(0);
      });
  }
}

export const VipCards = screen(VipCardView, (view, part) => (
  <node>
    <Label {...text.gold} ref={part.amount} y={4} />
    <Stepper gap={308} y={-42} onStep={(step) => view.onStep(step)}>
      <SlideBar ref={part.slider} slide={(progress) => view.onSlide(progress)} width={300} />
    </Stepper>
    <PushButton text="使用" width={220} y={-122} click={() => view.onUse()} />
  </node>
));
