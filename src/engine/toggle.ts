import { Button } from './button.ts';
import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import type { Node } from './node.ts';

export const TOGGLE = defineEvent<Toggle>('toggle');

/**
 * A button that is checked or unchecked. The child called "mark", or else the first child, is visible while it is
 * checked. It emits `TOGGLE` with itself as the detail on every change, by click or by code. In a group, only the newly
 * checked toggle emits.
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
    // Setting the initial value, before it loads, emits no event.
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
    // In a group, a click can't uncheck a toggle.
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

/** Keeps at most one of the toggles among its node's descendants checked. */
export class ToggleGroup extends Component {
  get toggles() {
    return this.node.getComponentsBelow(Toggle);
  }

  uncheckOthers(chosen: Toggle) {
    for (const toggle of this.toggles) {
      if (toggle !== chosen) toggle.uncheck();
    }
  }
}
