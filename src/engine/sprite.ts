import { ColorMatrixFilter, type Container, NineSliceSprite, type Texture, TilingSprite } from 'pixi.js';
import { Component } from './component.ts';
import { pictures } from './pictures.ts';

/** `simple` stretches the whole picture, `sliced` keeps its borders, `tiled` repeats it. */
export type SpriteType = 'simple' | 'sliced' | 'tiled';

let grayFilter: ColorMatrixFilter | undefined;

/** Shows a picture in the node's box. A node without a size takes the picture's. */
export class Sprite extends Component {
  private pictureName = '';
  private shown: Texture | undefined;
  private drawType: SpriteType = 'simple';
  private isGray = false;
  private drawing?: NineSliceSprite | TilingSprite;

  /** The picture's name in the catalogue, or its address. Until it has been fetched the old one stays. */
  get picture() {
    return this.pictureName;
  }

  set picture(name: string) {
    this.setPicture(name);
  }

  /** Shows a picture by name; the callback runs when it shows, with `false` when there is none. */
  setPicture(name: string, done?: (shown: boolean) => void) {
    this.pictureName = name;
    if (!name) {
      this.texture = undefined;
      done?.(true);
      return;
    }
    pictures.load(name, (texture) => {
      // Another picture may have been asked for since.
      if (this.pictureName === name && texture && this.node.isValid) this.texture = texture;
      done?.(texture !== undefined);
    });
  }

  get texture() {
    return this.shown;
  }

  set texture(texture: Texture | undefined) {
    this.shown = texture;
    if (texture && !this.node.width && !this.node.height) this.node.setSize(texture.width, texture.height);
    this.redraw();
  }

  get type() {
    return this.drawType;
  }

  set type(type: SpriteType) {
    this.drawType = type;
    this.redraw();
  }

  /** Draws it, and what lies on it, without colour, as things are that can't be used now. */
  setGrayState(gray: boolean) {
    this.isGray = gray;
    if (gray && !grayFilter) {
      grayFilter = new ColorMatrixFilter();
      grayFilter.desaturate();
    }
    this.node.view.filters = gray && grayFilter ? [grayFilter] : [];
  }

  /**
   * Shows a picture of the file server, or of any full address, fitted into a box. The callbacks are dropped when the
   * sprite ends before the picture is here.
   */
  loadImage(
    url: string,
    width?: number,
    height?: number,
    done?: (texture: Texture) => void,
    failed?: () => void,
    noPrefix = false,
  ) {
    if (!url) return;
    pictures.load(
      pictures.remoteAddress(url, noPrefix),
      this.whileValid((texture) => {
        if (texture) this.autoSetImage(texture, width, height, done);
        else failed?.();
      }),
    );
  }

  /** Shows an item's picture: the local one of that name where there is one, else the remote file. */
  loadPropImage(
    file: string,
    width?: number,
    height?: number,
    done?: (texture: Texture) => void,
    failed?: () => void,
    noPrefix = false,
  ) {
    const name = file.split('.')[0] as string;
    if (!pictures.has(name)) {
      this.loadImage(file, width, height, done, failed, noPrefix);
      return;
    }
    pictures.load(
      name,
      this.whileValid((texture) => {
        if (texture) this.autoSetImage(texture, width, height, done);
        else this.loadImage(file, width, height, done, failed, noPrefix);
      }),
    );
  }

  /**
   * Shows a picture and gives the node its proportions: its longer side fills the box. Without a given box the node's
   * own is taken, in which pictures shrink but never grow.
   */
  autoSetImage(texture: Texture, width?: number, height?: number, done?: (texture: Texture) => void) {
    const boxWidth = width ?? this.node.width;
    const boxHeight = height ?? this.node.height;
    if (boxWidth * boxHeight !== 0) {
      let scale = texture.width >= texture.height ? boxWidth / texture.width : boxHeight / texture.height;
      if (width === undefined && height === undefined) scale = Math.min(scale, 1);
      this.node.setSize(texture.width * scale, texture.height * scale);
    }
    this.texture = texture;
    done?.(texture);
  }

  override onReshape() {
    const { drawing, node } = this;
    if (!drawing) return;
    drawing.width = node.width;
    drawing.height = node.height;
    drawing.position.set(-node.width * node.anchorX, -node.height * (1 - node.anchorY));
  }

  override onCloned() {
    this.redraw();
    if (this.isGray) this.setGrayState(true);
  }

  override onDestroy() {
    this.node.view.showPicture(undefined);
  }

  private redraw() {
    const { shown, node } = this;
    this.drawing?.destroy();
    this.drawing = undefined;
    if (!shown || this.drawType === 'simple') {
      node.view.showPicture(shown);
      return;
    }
    node.view.showPicture(undefined);
    this.drawing =
      this.drawType === 'tiled' ? new TilingSprite({ texture: shown }) : this.slicedPicture(shown);
    node.draw(this.drawing as Container);
    this.onReshape();
  }

  private slicedPicture(texture: Texture) {
    const third = [texture.width / 3, texture.height / 3] as const;
    const [left, top, right, bottom] = pictures.sliceOf(this.pictureName) ?? [...third, ...third];
    return new NineSliceSprite({
      texture,
      leftWidth: left,
      topHeight: top,
      rightWidth: right,
      bottomHeight: bottom,
    });
  }
}
