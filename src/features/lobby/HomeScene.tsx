import { CLICK, Component, type GameEvent, type Node, screen, Widget, world } from '#engine';
import {
  BeatHttpLink,
  gx,
  isDebugMode,
  LAYER_CHANGE,
  MAIN_LAYER,
  newBuryingPoint,
  Prefaber,
  SceneCanvas,
  Transfer,
} from '#framework';
import { bridge } from '#platform';
import { BackButton } from '#ui';
import AccountBar, { type AccountInfo } from './AccountInfo.tsx';
import { LobbySea } from './lobby-sea.tsx';

/** The z-order of the scene's own nodes, above all of its layers. */
const OVER_LAYERS = 10_000;

/** The lobby: players arrive here after the login, and come back to it from everywhere. It shows one layer at a time. */
export class HomeScene extends Component {
  canvas!: SceneCanvas;
  accountInfo!: AccountInfo;
  buttonBack!: Node;
  /** The button of the New Year word collection, while that event runs. */
  newYearButton?: Component;

  override onLoad() {
    const { node } = this;
    node.addComponent(BeatHttpLink);
    this.canvas.setSceneMusic('mHomeScene');
    this.listen(node, LAYER_CHANGE, (event) => this.onLayerChange(event));
    bridge.adapt('down', this.buttonBack);
    this.addChatButton();
    this.addNewYearButton();
    // Debug mode is on in every desktop browser, so a build for players leaves the statistics out.
    if (import.meta.env.DEV && isDebugMode()) world.showFrameStats();
    newBuryingPoint('P_VELQUIN0114');
  }

  private addChatButton() {
    if (!gx.account.websocketChatUrl) return;
    Prefaber('HomeChatOpenBtn')
      .attachTo(this.node, OVER_LAYERS)
      .load((node) => this.listen(node, CLICK, () => gx.SceneManager.openChatRoom(this.node, true)));
  }

  private addNewYearButton() {
    if (!gx.account.initConfig.wordTagInitConfig) return;
    Prefaber('NewYearButton')
      .attachTo(this.node, OVER_LAYERS + 1)
      .load((button: Component) => {
        button.node.addComponent(Widget, { right: 16, bottom: 140 });
        button.node.active = !this.buttonBack.active;
        this.newYearButton = button;
      });
  }

  onLayerChange({ detail: layer }: GameEvent<string>) {
    Transfer.hide();
    const isMain = layer === MAIN_LAYER;
    this.buttonBack.active = !isMain;
    if (this.newYearButton) this.newYearButton.node.active = isMain;
  }

  /** The back key returns to the main layer, which handles it from there. */
  onGameBack() {
    if (this.buttonBack.active) {
      this.showMainLayer();
      return;
    }
    const layer = this.canvas.currLayer?.getScript() as { onGameBack?(): void } | undefined;
    layer?.onGameBack?.();
  }

  showMainLayer() {
    gx.SceneManager.loadLayer(MAIN_LAYER);
  }
}

export default screen(HomeScene, (scene, part) => (
  <SceneCanvas ref={part.canvas}>
    <LobbySea />
    <AccountBar ref={part.accountInfo} zOrder={OVER_LAYERS} />
    <BackButton
      nodeRef={part.buttonBack}
      top={12}
      zOrder={OVER_LAYERS}
      active={false}
      click={() => scene.showMainLayer()}
    />
  </SceneCanvas>
));
