import {
  Button,
  type Children,
  Component,
  easings,
  Label,
  moveTo,
  type Node,
  type Parts,
  type PropsOf,
  Sprite,
  screen,
  Toggle,
} from '#engine';
import { gx, newBuryingPoint, Popup, Sound } from '#framework';
import { bridge, isOn } from '#platform';
import { IconButton, Panel, TOUCH_SIZE, text } from '#ui';
import { TOUCH_SCREEN } from '../scene/control-manager.ts';

const SLIDE_SECONDS = 0.5;
/** The drawer closes by itself after this many seconds. */
const OPEN_SECONDS = 5;
const TRAY_WIDTH = 270;
/** From the top edge to the middle of the handle. The menu keeps this place free, above its right column. */
const HANDLE_Y = 134;
/** Players below this cannon level are reminded of their phone credit before they leave. */
const NEWCOMER_LEVEL = 50;

/** A tray that slides out of the screen's right edge, with the exit and the sound switch. The duel extends it too. */
export abstract class Drawer extends Component {
  /** Slides to the left by its own width. */
  tray!: Node;
  /** What the tray holds. A closed one must not show beside a notch. */
  inside!: Node;
  openBtn!: Button;
  closeBtn!: Button;
  exitBtn!: Button;
  soundBtn!: Toggle;

  /** Asks the player to confirm leaving. The back key calls it too. */
  abstract onBackHomeScene(): void;

  override onLoad() {
    this.node.zOrder = 10_000;
    this.openBtn.click = () => this.showMenu();
    this.closeBtn.click = () => this.hideMenu();
    this.exitBtn.click = () => this.onBackHomeScene();
    this.soundBtn.isChecked = Sound.getMusicVol() + Sound.getSoundVol() > 0;
    this.soundBtn.toggle = () => this.onSoundToggle();
    bridge.adapt('down', this.inside);
    if (gx.ControlManager) this.listen(gx.ControlManager.node, TOUCH_SCREEN, () => this.hideMenu());
  }

  get isOpen() {
    return this.closeBtn.node.active;
  }

  showMenu() {
    if (!this.isOpen) this.slide(-this.tray.width, () => this.onShown());
  }

  hideMenu() {
    if (this.isOpen) this.slide(0, () => this.onHiden());
  }

  private slide(x: number, done: () => void) {
    if (this.tray.actionCount) return;
    this.inside.isDrawn = true;
    this.tray.run(moveTo(SLIDE_SECONDS, x, 0, easings.sine.out), this.whileValid(done));
  }

  onShown() {
    this.openBtn.node.active = false;
    this.closeBtn.node.active = true;
    this.after(OPEN_SECONDS, () => this.hideMenu());
  }

  onHiden() {
    this.openBtn.node.active = true;
    this.closeBtn.node.active = false;
    this.inside.isDrawn = false;
    this.cancelTimers();
  }

  onSoundToggle() {
    const volume = this.soundBtn.isChecked ? 1 : 0;
    Sound.setMusicVol(volume);
    Sound.setSoundVol(volume);
  }
}

/** The room's drawer: the fish table, the settings and the exit. */
export class DrawerMenu extends Drawer {
  modeBtn!: Toggle;

  override onLoad() {
    super.onLoad();
    this.modeBtn.isChecked = gx.FishManager?.fishLayer.isQualityMode ?? true;
    this.modeBtn.toggle = () => this.onModeToggle();
  }

  onModeToggle() {
    const { isChecked } = this.modeBtn;
    gx.GameManager.setLocalStorage('IS_QUALITY_MODE', isChecked);
    gx.FishManager?.fishLayer.onQualityChange(isChecked);
  }

  onFishSpeciesPop() {
    newBuryingPoint('A_VELQUIN0115000976');
    Popup('FishSpeciesPop').show();
  }

  onBackHomeScene() {
    const { ownCannonLevel } = gx.account;
    const { isFightRoom, type } = gx.SceneManager.roomData ?? {};
    newBuryingPoint('A_VELQUIN0115000973');
    newBuryingPoint(type === 'award' ? 'A_VELQUIN0116001003' : 'A_VELQUIN0116000992');
    const hasPhoneCredit = ownCannonLevel < NEWCOMER_LEVEL && isOn('showHuaFei');
    // In a match, the warning that it is still running matters more.
    if (!isFightRoom && hasPhoneCredit) this.remindOfPhoneCredit();
    else this.confirmExit();
  }

  private remindOfPhoneCredit() {
    Popup('HFExitGamePop').show(
      () => newBuryingPoint('A_VELQUIN0114000819'),
      (choice) => choice === 'exitGame' && leaveRoom(),
    );
  }

  private confirmExit() {
    Popup('GameExitPop').show(
      (pop) => {
        pop.init('exitRoom');
        newBuryingPoint('A_VELQUIN0114000819');
      },
      (leaves) => leaves && leaveRoom(),
    );
  }
}

const leaveRoom = () => gx.SceneManager.loadScene('HomeScene');

const Handle = ({ turn, ...button }: PropsOf<Button> & { turn: number }) => (
  <Button {...button} width={TOUCH_SIZE + 8} height={84} x={-36} shrinks={false}>
    <Sprite picture="drawer-handle" width={60} height={84} x={8} />
    <Sprite picture="arrow" width={40} height={48} x={10} rotation={turn} />
  </Button>
);

interface TrayProps {
  part: Parts<Drawer>;
  width: number;
  height: number;
  children?: Children;
}

/** The frame of a `Drawer`. Its children are placed around the middle of the open tray. */
export const DrawerTray = ({ part, width, height, children }: TrayProps) => (
  <node right={0} top={HANDLE_Y}>
    <node ref={part.tray} width={width} anchorX={0}>
      <Handle name="openBtn" ref={part.openBtn} turn={180} />
      <Handle name="closeBtn" ref={part.closeBtn} turn={0} active={false} />
      {/* Its box includes the place of the open tray, which has to clear the host's own buttons. */}
      <node
        width={2 * width}
        height={height}
        ref={(it) => {
          it.isDrawn = false;
          part.inside(it);
        }}
      >
        <Panel picture="bubble" width={width + 30} height={height} anchorX={0} swallowsTouches />
        <node x={width / 2}>{children}</node>
      </node>
    </node>
  </node>
);

interface SwitchProps extends PropsOf<Toggle> {
  icon: string;
  /** Replaces the icon while the switch is off. */
  offIcon?: string;
  caption: string;
}

/** A round button that is green while it is on. */
export const DrawerSwitch = ({ icon, offIcon = icon, caption, ...toggle }: SwitchProps) => (
  <Toggle name={caption} {...toggle} width={84} height={84}>
    <Sprite picture="round" width={84} height={87} color={0x9aa8c0} />
    <Sprite picture={offIcon} width={52} height={52} y={2} opacity={150} />
    <Sprite name="mark" picture="round-on" width={84} height={87}>
      <Sprite picture={icon} width={52} height={52} y={2} />
    </Sprite>
    <Label {...text.count} string={caption} y={-36} />
  </Toggle>
);

export default screen(DrawerMenu, (menu, part) => (
  <DrawerTray part={part} width={TRAY_WIDTH} height={268}>
    <IconButton round icon="icon-fish" caption="鱼种" x={-60} y={62} click={() => menu.onFishSpeciesPop()} />
    <IconButton round icon="icon-exit" caption="退出" x={60} y={62} ref={part.exitBtn} />
    <DrawerSwitch ref={part.soundBtn} icon="icon-sound" offIcon="icon-mute" caption="声音" x={-60} y={-50} />
    <DrawerSwitch ref={part.modeBtn} icon="icon-quality" caption="高画质" x={60} y={-50} />
  </DrawerTray>
));
