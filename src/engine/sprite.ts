import { CanvasSource, type Container, DOMAdapter, NineSliceSprite, Texture, TilingSprite } from 'pixi.js';
import { Component } from './component.ts';
import { paintPicture, pictures } from './pictures.ts';
import type { Material } from './shader.ts';

/** `simple` stretches the whole picture, `sliced` keeps its borders, `tiled` repeats it. */
export type SpriteType = 'simple' | 'sliced' | 'tiled';

/** The size that a picture is fitted into when it comes; nothing leaves the node's own. */
interface Fitting {
  width: number | undefined;
  height: number | undefined;
}

/** Shows a picture in the node's box. A node without a size takes the picture's. */
export class Sprite extends Component {
  /** The most recently requested picture, and whether it is still loading. */
  private pictureName = '';
  private isWaiting = false;
  private fitting: Fitting | undefined;
  private shown: Texture | undefined;
  private drawType: SpriteType = 'simple';
  private isGray = false;
  private painter: Material | undefined;
  private drawing?: Container | undefined;

  /** The picture's name in the catalogue, or its address. Until it has been fetched the old one stays. */
  get picture() {
    return this.pictureName;
  }

  set picture(name: string) {
    this.setPicture(name);
  }

  /**
   * Shows a picture by name. The callback runs when it shows, or with `false` if it failed to load or another picture
   * has been requested since.
   */
  setPicture(name: string, done?: (shown: boolean) => void) {
    if (name) {
      this.fetch(name, undefined, (texture) => done?.(texture !== undefined));
      return;
    }
    this.pictureName = '';
    this.texture = undefined;
    done?.(true);
  }

  /** Fetches a picture and shows it if it is still wanted when it comes. */
  private fetch(
    name: string,
    fitting: Fitting | undefined,
    done: (texture?: Texture, isWanted?: boolean) => void,
  ) {
    this.pictureName = name;
    this.fitting = fitting;
    this.isWaiting = true;
    pictures.load(name, (texture) => {
      const isWanted = this.isValid && this.pictureName === name;
      if (isWanted) {
        this.isWaiting = false;
        if (texture && fitting) this.autoSetImage(texture, fitting.width, fitting.height);
        else if (texture) this.texture = texture;
      }
      done(isWanted ? texture : undefined, isWanted);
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

  /** Draws the picture without colour, as that of something that can't be used now. */
  setGrayState(gray: boolean) {
    this.isGray = gray;
    this.redraw();
  }

  /** A program that draws the picture in the place of the usual way. */
  get material() {
    return this.painter;
  }

  set material(material: Material | undefined) {
    this.painter = material;
    this.redraw();
  }

  /**
   * Shows a picture of the file server, or of any full address, fitted into a box. The callbacks are dropped when the
   * sprite ends, or is given another picture, before this one is here.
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
    this.fetch(pictures.remoteAddress(url, noPrefix), { width, height }, (texture, isWanted) => {
      if (texture) done?.(texture);
      else if (isWanted) failed?.();
    });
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
    if (!file) return;
    const name = file.split('.')[0] as string;
    const loadRemote = () => this.loadImage(file, width, height, done, failed, noPrefix);
    if (!pictures.has(name)) {
      loadRemote();
      return;
    }
    this.fetch(name, { width, height }, (texture, isWanted) => {
      if (texture) done?.(texture);
      else if (isWanted) loadRemote();
    });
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
    drawing.setSize(node.width, node.height);
    drawing.position.set(-node.width * node.anchorX, -node.height * (1 - node.anchorY));
  }

  override onCloned() {
    this.painter = undefined;
    this.redraw();
    if (this.isWaiting) this.fetch(this.pictureName, this.fitting, () => {});
  }

  override onDestroy() {
    this.shown = undefined;
    this.redraw();
  }

  private redraw() {
    const { node, drawType, painter } = this;
    const picture = this.shown && this.isGray ? withoutColor(this.shown) : this.shown;
    const isPlain = drawType === 'simple' && !painter;
    this.drawing?.destroy();
    this.drawing = undefined;
    node.view.showPicture(isPlain ? picture : undefined);
    if (!picture || isPlain) return;
    if (painter) this.drawing = painter.draw(picture);
    else if (drawType === 'tiled') this.drawing = new TilingSprite({ texture: picture });
    else this.drawing = this.slicedPicture(picture);
    node.draw(this.drawing);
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

const gray = new WeakMap<Texture, Texture>();

/** A copy of a picture in shades of gray. It is made once, and drawn as quickly as any other picture. */
function withoutColor(picture: Texture): Texture {
  const known = gray.get(picture);
  if (known) return known;
  const { width, height, source } = picture;
  const { resolution, autoGenerateMipmaps } = source;
  const resource = DOMAdapter.get().createCanvas(
    width * resolution,
    height * resolution,
  ) as HTMLCanvasElement;
  const context = resource.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
  context.scale(resolution, resolution);
  paintPicture(context, picture, 0, 0, width, height);
  // Takes the colour away, and then the gray that this leaves around the picture.
  context.globalCompositeOperation = 'saturation';
  context.fillStyle = '#808080';
  context.fillRect(0, 0, width, height);
  context.globalCompositeOperation = 'destination-in';
  paintPicture(context, picture, 0, 0, width, height);
  const copy = new Texture({ source: new CanvasSource({ resource, resolution, autoGenerateMipmaps }) });
  gray.set(picture, copy);
  return copy;
}
