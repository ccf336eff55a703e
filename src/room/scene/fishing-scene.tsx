/*
 * Builds the layers that the rooms and the tutorial share, and keeps their managers within reach
 * of `gx`. `FishingRoom` fills the fields of a `FishingScene` through its refs; `register` then
 * publishes the managers and adds the link, whose property messages go to the account. Teardown
 * has two stages: disabling the scene clears its contents, and destroying it takes the managers
 * off `gx`. `takeFishValues` stands apart and writes to the `FishInfo` table, which belongs to the
 * module and so outlasts a scene.
 */
import {
  type Children,
  Component,
  type ComponentClass,
  having,
  type Parts,
  RenderGroup,
  ShaderEffect,
  Sprite,
} from '#engine';
import { gx, SceneCanvas, type WebSocketLink } from '#framework';
import { BACKDROP_WIDTH, Bubbles, WidgetFix } from '#ui';
import { EffectManager } from '../announcements/effect-manager.ts';
import { FarShoals } from '../art/far-shoals.ts';
import { seaLight } from '../art/sea-light.ts';
import { AwardManager } from '../awards/award-manager.ts';
import { FishManager } from '../fish/fish-manager.ts';
import { FishInfo } from '../fish/tables.ts';
import { PropertyChangeMsg, PropsChangeMsg } from '../messages/index.ts';
import { CannonManager } from '../seats/cannon-manager.ts';
import { ControlManager } from './control-manager.ts';
import { FloorLayer } from './floor-layer.ts';
import { WaterWave } from './water-wave.tsx';

/** The base of the rooms and the tutorial: it holds the managers, and registers them for the scene's lifetime. */
export abstract class FishingScene extends Component {
  canvas!: SceneCanvas;
  floorLayer!: FloorLayer;
  fishManager!: FishManager;
  cannonManager!: CannonManager;
  effectManager!: EffectManager;
  controlManager!: ControlManager;
  awardManager!: AwardManager;

  /** Registers the managers and a new link, which keeps the account up to date. Call it in `onLoad`. */
  protected register(linkType: ComponentClass<WebSocketLink>) {
    // Read once, so both handlers below go on updating this account even if `gx.account` later
    // yields another.
    const account = gx.account;
    // Set before the manager is published, so that whoever finds it through `gx` finds its floor
    // too.
    this.fishManager.floorLayer = this.floorLayer;
    gx.FishManager = this.fishManager;
    gx.CannonManager = this.cannonManager;
    gx.AwardManager = this.awardManager;
    gx.EffectManager = this.effectManager;
    gx.ControlManager = this.controlManager;
    const link = this.node.addComponent(linkType);
    gx.WSLinkManager = link;
    link.on(PropsChangeMsg, ({ props }) => account.onPropsChange(props), this);
    link.on(PropertyChangeMsg, (change) => account.onPropertyChange(change), this);
  }

  /**
   * Clears the contents but leaves the managers registered, so `gx` still finds them afterwards.
   */
  clearScene() {
    this.fishManager.clear();
    this.awardManager.clear();
    this.cannonManager.clear();
  }

  override onDisable() {
    this.clearScene();
  }

  /**
   * Optional lookups such as `gx.FishManager?.fishLayer` yield undefined from here on. The
   * deletion doesn't check whose managers are registered, so another scene must register after
   * this has run.
   */
  override onDestroy() {
    delete gx.FishManager;
    delete gx.CannonManager;
    delete gx.AwardManager;
    delete gx.EffectManager;
    delete gx.ControlManager;
    delete gx.WSLinkManager;
  }
}

/** Copies the server's fish values into the fish table. Unknown kinds are ignored. */
export function takeFishValues() {
  for (const { name, score, remark } of gx.SceneManager.fishValues ?? []) {
    const info = FishInfo[name];
    // Changes the entry in place, so code that already holds it sees the new values. A `score` of
    // 50 becomes a `value` of 50, and fields other than `value` and `remark` stay.
    if (info) Object.assign(info, { value: score, remark });
  }
}

/** The layers of a `FishingScene`. The children are drawn on top, and load after the managers. */
export const FishingRoom = ({
  part,
  children,
}: {
  part: Parts<Omit<FishingScene, keyof Component>>;
  children?: Children;
}) => (
  <SceneCanvas ref={part.canvas}>
    <FishManager ref={part.fishManager} also={having(RenderGroup)}>
      <FloorLayer
        ref={part.floorLayer}
        width={BACKDROP_WIDTH}
        height={960}
        also={[
          having(Sprite, { picture: 'sea' }),
          having(WidgetFix),
          having(ShaderEffect, { program: seaLight }),
        ]}
      >
        <FarShoals width={BACKDROP_WIDTH} height={960} />
        <Bubbles width={BACKDROP_WIDTH} height={960} />
      </FloorLayer>
    </FishManager>
    <WaterWave />
    <CannonManager ref={part.cannonManager} fill />
    <EffectManager ref={part.effectManager} />
    <ControlManager ref={part.controlManager} fill also={having(RenderGroup)} />
    <AwardManager ref={part.awardManager} />
    {children}
  </SceneCanvas>
);
