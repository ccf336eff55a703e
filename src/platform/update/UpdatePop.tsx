/*
 * Shows the description of an app update and passes the player's answer to the host app. The info
 * from initView decides what closing means, so initView must run before the player can answer. The
 * back key takes the same path as the close button.
 */
import { Component, RichText, ScrollView, screen } from '#engine';
import { closePopup } from '#framework';
import { Panel, PopupFrame, PushButton, text } from '#ui';
import type { AppUpdateInfo } from '../host/operations.ts';
import { bridge } from '../host/proxy.ts';

const MAY_SKIP = 0;
const MUST_UPDATE = 1;

const TEXT_WIDTH = 560;

/** Offers an optional or mandatory app update. */
export class UpdatePop extends Component {
  readonly outsideClose = false;
  description!: RichText;
  private info?: AppUpdateInfo;

  initView(info: AppUpdateInfo) {
    this.info = info;
    this.description.string = info.description;
  }

  /** Refusing a mandatory update exits the game. */
  onClosePop() {
    if (this.info?.force === MUST_UPDATE) bridge('updateExit').called();
    else closePopup(this);
  }

  onGameBack() {
    this.onClosePop();
  }

  onConfirmBtn() {
    const { force, url } = this.info!;
    bridge('updateApp', force, url).called();
    // A mandatory popup stays open, so returning from the update page without updating doesn't let
    // the player into the game.
    if (force === MAY_SKIP) closePopup(this);
  }
}

export default screen(UpdatePop, (pop, part) => (
  <PopupFrame title="版本更新" width={700} height={480} onClose={() => pop.onClosePop()}>
    <Panel picture="well" width={TEXT_WIDTH + 50} height={250} y={30} />
    <ScrollView width={TEXT_WIDTH} height={220} y={30}>
      <RichText {...text.body} ref={part.description} wrap={TEXT_WIDTH} align="left" />
    </ScrollView>
    <PushButton text="更新" y={-160} click={() => pop.onConfirmBtn()} />
  </PopupFrame>
));
