import { Button } from './button.ts';
import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import type { Node } from './node.ts';

export const TOGGLE = defineEvent<Toggle>('toggle');

/**
 * A button that is on or off. The child called "mark", or else the first one, shows while it is on. When it changes, by a
 * click or by code, it sends `TOGGLE` with itself as the detail; in a group only the one that has come on does.
 */
export class Toggle extends Button {
  /** Called after each change. */
  toggle?: (toggle: Toggle) => void;
  private mark?: Node;
  private isOn = false;

  get isChecked() {
    return this.isOn;
  }

  set isChecked(checked: boolean) {
    if (checked === this.isOn) return;
    this.isOn = checked;
    this.showMark();
    // Not yet in the tree, it is being made, not changed.
    if (!this.loaded) return;
    if (checked) this.group?.uncheckOthers(this);
    this.toggle?.(this);
    this.node.emits(TOGGLE, this);
  }

  override onLoad() {
    super.onLoad();
    this.mark ??= this.node.find('mark') ?? this.node.children[0];
    this.showMark();
  }

  override press() {
    if (this.disabled) return;
    // One of a group always stays on.
    this.isChecked = !this.isOn || this.group !== undefined;
    super.press();
  }

  /** Unchecks it without emitting an event; used by its group. */
  uncheck() {
    this.isOn = false;
    this.showMark();
  }

  private get group(): ToggleGroup | undefined {
    for (let node = this.node.parent; node; node = node.parent) {
      const group = node.getComponent(ToggleGroup);
      if (group) return group;
    }
    return undefined;
  }

  private showMark() {
    if (this.mark) this.mark.active = this.isOn;
  }
}

/** Of all toggles below its node, at most one is on. */
export class ToggleGroup extends Component {
  get toggles() {
    return this.node.getComponentsBelow(Toggle);
  }

  get checked() {
    return this.toggles.find((toggle) => toggle.isChecked);
  }

  uncheckOthers(chosen: Toggle) {
    for (const toggle of this.toggles) {
      if (toggle !== chosen) toggle.uncheck();
    }
  }
}
