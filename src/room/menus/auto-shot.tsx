/*
 * Shows whether auto fire is on and remembers it, but fires nothing itself. The cannon menu
 * supplies the click handler, asks for the state and then switches it.
 */
import { Button, forever, Label, type Node, type PropsOf, rotateBy, Sprite, screen } from '#engine';
import { text } from '#ui';

/** The auto-fire button. While it is on, the seat keeps firing after the finger is lifted. */
export class CannonAutoShot extends Button {
  autoOff!: Node;
  autoOn!: Node;
  autoRing!: Node;
  private isOn = false;

  override onLoad() {
    super.onLoad();
    // Started once here, since `show()` only changes the ring's visibility.
    this.autoRing.run(forever(rotateBy(1, 360)));
  }

  onAutoState() {
    this.show(true);
  }

  stopAutoState() {
    this.show(false);
  }

  isAutoState() {
    return this.isOn;
  }

  /**
   * The one place that changes the state, so the flag and the three nodes agree.
   */
  private show(isOn: boolean) {
    this.isOn = isOn;
    this.autoOff.active = !isOn;
    this.autoOn.active = this.autoRing.active = isOn;
  }
}

const Face = ({ caption, ...ground }: PropsOf<Sprite> & { caption: string }) => (
  <Sprite {...ground} width={84} height={87}>
    <Sprite picture="icon-auto" width={54} height={54} y={3} />
    <Label {...text.count} string={caption} y={-36} />
  </Sprite>
);

/**
 * The nodes' initial visibility has to match `isOn = false`, because loading doesn't call
 * `show()`.
 */
export const AutoShotButton = screen(CannonAutoShot, (_, part) => (
  <node width={84} height={84}>
    <Sprite nodeRef={part.autoRing} picture="auto-ring" width={112} height={112} y={2} active={false} />
    <Face nodeRef={part.autoOff} picture="round" caption="自动" />
    <Face nodeRef={part.autoOn} picture="round-on" caption="取消" active={false} />
  </node>
));
