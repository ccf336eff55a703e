import { Component, type Screen } from '#engine';
import { gx, Prefaber, type ScriptOf } from '#framework';
import type { Fish } from '../fish/fish.ts';
import { fishKinds, isFishKind } from '../fish/kinds.ts';

/** Marks the fish of some kinds, while the arena's players hunt them. Each mark follows its fish and leaves with it. */
export class TargetMarks extends Component {
  private kinds: string[] = [];
  private marked: Fish[] = [];
  private mark?: Screen;

  /** Replaces the marked kinds. An empty list stops the marking. */
  locateFishesByName(targets: readonly { name: string }[] = []) {
    const isHuntable = (name: string) => isFishKind(name) && fishKinds[name].huntable;
    this.kinds = targets.map(({ name }) => name).filter(isHuntable);
    this.marked = [];
    this.node.destroyChildren();
    if (this.kinds.length && !this.mark) {
      Prefaber('FishLocate').load(
        this.whileValid((mark) => {
          this.mark = mark;
        }),
      );
    }
  }

  removeFishesLocate(kind: string) {
    this.kinds = this.kinds.filter((name) => name !== kind);
    if (!this.kinds.length) this.locateFishesByName();
  }

  override lateUpdate() {
    const { kinds, mark, marked } = this;
    if (!kinds.length || !mark) return;
    const targets: Fish[] = [];
    gx.FishManager?.forViewFish((fish) => {
      if (!kinds.includes(fish.info.name)) return;
      targets.push(fish);
      if (marked.includes(fish)) return;
      const node = this.node.addChild(mark.create());
      node.getScript<ScriptOf<'FishLocate'>>()?.targetFish(fish);
    });
    this.marked = targets;
  }
}
