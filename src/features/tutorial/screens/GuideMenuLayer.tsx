import { Component, screen } from '#engine';

/** Takes the place of the room's menu: the tutorial has none. */
export class GuideMenuLayer extends Component {}

export default screen(GuideMenuLayer, () => <node />);
