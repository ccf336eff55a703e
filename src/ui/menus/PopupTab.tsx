import { Component, Label, screen, Toggle } from '#engine';
import { NotifyBadge } from '../badges.ts';
import { BadgeDot } from '../kit/notes.tsx';
import { Panel } from '../kit/panel.tsx';
import { colors, TOUCH_SIZE, text } from '../theme.ts';

const WIDTH = 200;

/** A tab for popups whose pages come from the server. Put the tabs into a `ToggleGroup`. */
export class PopupTab extends Component {
  chooseText!: Label;
  unChooseText!: Label;
  redPoint!: NotifyBadge;
  private userData: unknown;

  initTabView(title = '') {
    this.chooseText.string = title;
    this.unChooseText.string = title;
    return this;
  }

  /** Stores data for the popup to read when the tab is selected. */
  setUserData(data?: unknown) {
    this.userData = data;
    return this;
  }

  getUserData() {
    return this.userData;
  }

  setIsHaveRedPoint(shows: boolean) {
    this.redPoint.node.active = shows;
    return this;
  }

  /** Binds the red dot to badge types. */
  bindNotifyByType(types: string[]) {
    this.redPoint.bindNotifyTypes(types);
    return this;
  }
}

export default screen(PopupTab, (_, part) => (
  <Toggle shrinks={false} width={WIDTH} height={TOUCH_SIZE}>
    <Panel picture="tab" width={WIDTH} height={TOUCH_SIZE} />
    <Label {...text.heading} ref={part.unChooseText} color={colors.hint} fit={WIDTH - 30} />
    <Panel name="mark" picture="tab-on" width={WIDTH} height={TOUCH_SIZE}>
      <Label {...text.heading} ref={part.chooseText} fit={WIDTH - 30} />
    </Panel>
    <NotifyBadge ref={part.redPoint} x={WIDTH / 2 - 10} y={TOUCH_SIZE / 2 - 10}>
      <BadgeDot />
    </NotifyBadge>
  </Toggle>
));
