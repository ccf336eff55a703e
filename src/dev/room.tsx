import { Component, stage } from '#engine';
import { getUrlParams, gx } from '#framework';
import { SeaBackdrop } from '#ui';
import { logIn } from './account.ts';
import { Rush } from './rush.ts';

/** Takes a visitor to a room at once: to the first one, or that of `&room=8`, and with `&rush` to its fullest moment. */
class Entrance extends Component {
  override async onLoad() {
    const { room = 1, rush } = getUrlParams();
    await logIn();
    if (rush !== undefined) stage.root.addComponent(Rush);
    gx.SceneManager?.enterGameRoom(Number(room));
  }
}

export const room = () => (
  <node fill>
    <SeaBackdrop />
    <Entrance />
  </node>
);
