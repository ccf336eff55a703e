import { Component, Label, screen, Toggle } from '#engine';
import { NotifyBadge } from '../badges.ts';
import { BadgeDot } from '../kit/notes.tsx';
import { Panel } from '../kit/panel.tsx';
import { colors, TOUCH_SIZE, text } from '../theme.ts';

const WIDTH = 200;

/** One of the tabs of a popup that learns from the servers which pages it has. Put them into a `ToggleGroup`. */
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

  /** Keeps whatever the popup wants to know again when the tab is chosen. */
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

  /** Lets the dot follow badges. */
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
