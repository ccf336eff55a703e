import { Component, stage } from '#engine';
import { getUrlParams, gx } from '#framework';
import { SeaBackdrop } from '#ui';
import { logIn } from './account.ts';
import { Rush } from './rush.ts';

/**
 * Logs in and enters a room: room 1, or the one given as `&room=8`. With `&rush` it stages the room's busiest moment.
 */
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
