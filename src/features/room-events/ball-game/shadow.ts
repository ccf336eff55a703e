import { fadeTo, Node, Sprite, TOUCH_START } from '#engine';
import { gx } from '#framework';

/** Larger than any screen: the award layer has no size to fill. */
const SIZE = 4000;

/** Darkens the room and blocks its touches, below an animation with draw order 3. The caller destroys it. */
export function addRoomShadow(): Node {
  const shadow = new Node('roomShadow').setSize(SIZE, SIZE);
  const mask = shadow.addChild(new Node('shadow_sprite_mask').setSize(SIZE, SIZE));
  mask.addComponent(Sprite, { picture: 'white' });
  mask.color = 0;
  mask.opacity = 0;
  mask.run(fadeTo(0.25, 204));
  shadow.on(TOUCH_START, (touch) => touch.stop());
  return gx.AwardManager?.node.addChild(shadow, 2) ?? shadow;
}
