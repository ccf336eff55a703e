import { type Children, Component, easings, type Node, Sprite, scaleTo } from '#engine';
import { Sound } from '#framework';
import { PopupFrame } from '#ui';

const SMALL = 0.6;
/** Covers every screen from 4:3 to 20:9. */
const BACKDROP_SIZE = 2400;

/** A dialog inside the bag's page. Its tree is a `DialogFrame`, which is hidden while the dialog is closed. */
export class InnerDialog extends Component {
  /** The backdrop closes only a dialog that is fully open. */
  private state: 'opening' | 'open' | 'closed' = 'closed';

  private get panel(): Node {
    return this.node.find('panel')!;
  }

  open() {
    const { panel } = this;
    this.node.active = true;
    Sound.playSound('sPopOpen');
    panel.stopActions();
    panel.scale = SMALL;
    this.state = 'opening';
    panel.run(scaleTo(0.3, 1, easings.back.out), (isFinished) => {
      if (isFinished) this.state = 'open';
    });
  }

  close() {
    if (this.state === 'closed') return;
    this.state = 'closed';
    Sound.playSound('sPopClose');
    this.panel.stopActions();
    this.panel.run(scaleTo(0.2, SMALL, easings.expo.in), (isFinished) => {
      if (isFinished) this.node.active = false;
    });
  }

  onBackdrop() {
    if (this.state === 'open') this.close();
  }
}

interface DialogFrameProps {
  dialog: InnerDialog;
  title: string;
  width: number;
  height: number;
  children?: Children;
}

export const DialogFrame = ({ dialog, ...frame }: DialogFrameProps) => (
  <node active={false}>
    <Sprite
      name="backdrop"
      picture="white"
      color={0}
      opacity={160}
      width={BACKDROP_SIZE}
      height={BACKDROP_SIZE}
      click={() => dialog.onBackdrop()}
    />
    <PopupFrame {...frame} name="panel" swallowsTouches onClose={() => dialog.close()} />
  </node>
);
