import { Component, Sprite } from '#engine';
import { gx } from '#framework';

/** The highest number of a built-in avatar. Higher numbers use its picture. */
const LAST_HEAD = 7;
/** Frame pictures by number. Rankings use 4 for the player's own avatar and 5 for the others. */
const FRAMES: Record<number, string> = { 1: 'head-frame-noble', 4: 'head-frame-own', 5: 'head-frame-ranked' };

/** The script of an `Avatar`. The account's `setHeadImage` adds one to any node. */
export class UserHead extends Component {
  /** The number of the avatar picture; 7 is also used for a custom picture. */
  headType = 0;
  /** The frame's number, or -1 for none. */
  frameType = 0;

  private get headImg() {
    return this.node.find('picture', Sprite)!;
  }

  private get headFrame() {
    return this.node.find('frame', Sprite)!;
  }

  /** Sets the avatar as the servers send it, and the frame: its number, "ownFrame" or "unFrame". */
  initHead(head?: string | number, frame?: string | number) {
    this.setUserHeadImage(head);
    this.setUserHeadFrame(frame);
  }

  /** Shows a picture by URL, or a built-in avatar by number. */
  setUserHeadImage(head: string | number = '') {
    const name = String(head);
    if (!name.includes('http')) return this.setUserHeadDefaultImage(Number(name) || 0);
    this.headType = LAST_HEAD;
    const size = this.pictureSize;
    this.headImg.loadImage(name, size, size, undefined, () => this.reset());
    return this.headType;
  }

  setUserHeadDefaultImage(type: number) {
    this.headType = Number.isInteger(type) && type > 0 ? Math.min(type, LAST_HEAD) : 0;
    this.headImg.picture = `head-${this.headType}`;
    this.headImg.node.setSize(this.pictureSize, this.pictureSize);
    return this.headType;
  }

  setUserHeadFrame(frame?: string | number) {
    if (frame === 'unFrame') this.frameType = -1;
    else if (frame === 'ownFrame') this.frameType = gx.AccountManager?._nobleHead ? 1 : 0;
    else if (Number(frame)) this.frameType = Number(frame);
    this.headFrame.node.active = this.frameType >= 0;
    this.headFrame.picture = FRAMES[this.frameType] ?? 'head-frame';
    return this.frameType;
  }

  /** Shows the default avatar. */
  reset() {
    this.setUserHeadDefaultImage(0);
  }

  setHeadSize(scale: number) {
    this.node.scale = scale;
  }

  setHeadImageSize(scale: number) {
    this.headImg.node.scale = scale;
  }

  setHeadFrameSize(scale: number) {
    this.headFrame.node.scale = scale;
  }

  private get pictureSize() {
    return this.node.width * 0.74;
  }
}
