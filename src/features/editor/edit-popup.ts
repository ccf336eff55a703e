import { type Component, easings, type Screen, scaleTo } from '#engine';
import { Popup } from '#framework';

/** Opens one of the editor's popups. They are imported, because the game's list of screens leaves them out. */
export const EditPopup = <Script extends Component>(popup: Screen<Script>) =>
  Popup(popup).openingAction(scaleTo(0.3, 1, easings.expo.out));
