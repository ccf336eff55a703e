import { Component, type Screen } from '#engine';
import { gx, Prefaber, type ScriptOf } from '#framework';
import type { Fish } from '../fish/fish.ts';

/** The kinds that can be targets of an arena hunt. */
const MARKABLE = [
  'fish_jianyu',
  'fish_beikeyu',
  'fish_bianyu',
  'fish_moguiyu',
  'fish_denglongyu',
  'fish_hudieyu',
  'fish_jinshayu',
  'fish_jinshuimu',
  'fish_jinmoguiyu',
  'fish_zhuanpanyu1',
  'fish_jinbeikeyu',
];

/** Marks the fish of some kinds, while the arena's players hunt them. Each mark follows its fish and leaves with it. */
export class TargetMarks extends Component {
  private kinds: string[] = [];
  private marked: Fish[] = [];
  private mark?: Screen;

  /** Replaces the marked kinds. An empty list stops the marking. */
  locateFishesByName(targets: readonly { name: string }[] = []) {
    this.kinds = targets.map(({ name }) => name).filter((name) => MARKABLE.includes(name));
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
