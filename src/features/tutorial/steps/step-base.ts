import { Component, type Node, type Screen } from '#engine';
import { Sound } from '#framework';
import type { GuideControlManager } from '../guide-control.tsx';
import type { StepName } from '../messages.ts';

/** One step of the tutorial. What it shows and says ends with it, whether it is finished or skipped. */
export abstract class GuideStepBase extends Component {
  manager!: GuideControlManager;
  stepName!: StepName;
  private readonly shown = new Set<Node>();
  private track?: string;

  init(manager: GuideControlManager, stepName: StepName) {
    this.manager = manager;
    this.stepName = stepName;
    this.begin();
    return this;
  }

  protected abstract begin(): void;

  /** Runs before a skip destroys the step. */
  onGuideSkip() {}

  finishGuide() {
    this.manager.skipGuide();
  }

  protected show<Script extends Component>(screen: Screen<Script>) {
    return this.own(this.node.addChild(screen.create())).getScript<Script>()!;
  }

  /** Makes a node end with the step. */
  protected own(node: Node) {
    this.shown.add(node);
    return node;
  }

  /** Removes all that the step shows. */
  protected clear() {
    for (const node of this.shown) node.destroy();
    this.shown.clear();
  }

  /** Plays a hint once, in place of the step's previous one. */
  protected say(track: string) {
    if (this.track) Sound.stopMusic(this.track);
    this.track = track;
    Sound.playMusic(track, false);
  }

  override onDestroy() {
    this.clear();
    if (this.track) Sound.stopMusic(this.track);
  }
}
