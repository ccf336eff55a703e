import { Component } from '#engine';
import { getUrlParams, gx } from '#framework';
import { SeaBackdrop } from '#ui';
import { logIn } from './account.ts';

/** Takes a visitor to a room at once: to the first one, or that of `&room=8`. */
class Entrance extends Component {
  override async onLoad() {
    await logIn();
    gx.SceneManager?.enterGameRoom(Number(getUrlParams().room ?? 1));
  }
}

export const room = () => (
  <node left={0} right={0} top={0} bottom={0}>
    <SeaBackdrop />
    <Entrance />
  </node>
);
