import { type Node, TOUCH_END } from '#engine';
import { gx, Popup } from '#framework';
import { GuideEvent } from './guide-event.ts';

/** Above all of the room's layers, and the chat's tab. */
const SHADOW_Z = 20_000;
/** Seconds after which the shadow is removed even if the player hasn't tapped the panel. */
const LONGEST_WAIT = 20;

interface Spotlight {
  panel: Node | undefined;
  /** Stays highlighted together with the panel. */
  companion?: Node | undefined;
  text: string;
  /** Runs once, also when there is no panel or the wait is over. */
  onEnd?: (wasTapped: boolean) => void;
}

/** Darkens the room around one of the slot's panels, until the player taps that panel. */
export class PanelGuide extends GuideEvent {
  show({ panel, companion, text, onEnd }: Spotlight) {
    const { guide } = this;
    const room = gx.ControlManager?.node.parent;
    if (!panel?.isValid || !room) {
      this.destroy();
      onEnd?.(false);
      return;
    }
    const { containerNode } = this.menu.operationManager;
    const lit = [companion, panel].filter((node): node is Node => node?.isValid === true);
    const ignoreBackKey = () => {};
    const shadow = this.bindView(Popup.getScript().createShadow(undefined, ignoreBackKey));
    room.addChild(shadow, SHADOW_Z);
    for (const node of lit) shadow.addChild(node);
    guide.showTap(20, panel.y - 30, shadow);
    guide.showTips(290, panel.y - 120, text, 0, shadow);

    const end = (wasTapped: boolean) => {
      for (const node of lit) if (node.isValid) containerNode.addChild(node);
      this.destroy();
      onEnd?.(wasTapped);
    };
    // The panel has handled its own click by the time the touch arrives here.
    this.listen(panel, TOUCH_END, () => end(true));
    this.after(LONGEST_WAIT, () => end(false));
  }
}
