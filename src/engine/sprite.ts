import { CanvasSource, type Container, DOMAdapter, NineSliceSprite, Texture, TilingSprite } from 'pixi.js';
import { Component } from './component.ts';
import { paintPicture, pictures } from './pictures.ts';
import type { Material } from './shader.ts';

/** `simple` stretches the whole picture, `sliced` keeps its borders, `tiled` repeats it. */
type SpriteType = 'simple' | 'sliced' | 'tiled';

/** The box that a picture is fitted into once loaded. `undefined` means the node's own size. */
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
  private customMaterial: Material | undefined;
  private drawing?: Container | undefined;

  /** The picture's registered name or URL. The previous picture stays visible while it loads. */
  get picture() {
    return this.pictureName;
  }

  set picture(name: string) {
    this.setPicture(name);
  }

  /**
   * Shows a picture by name, as soon as it is there. The callback runs then, or with `false` if it can't be shown or
   * another picture has been requested since.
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

  /** Loads a picture and shows it, unless another one has been requested meanwhile. */
  private fetch(
    name: string,
    fitting: Fitting | undefined,
    done: (texture?: Texture, isWanted?: boolean) => void,
    triesOnce = false,
  ) {
    this.pictureName = name;
    this.fitting = fitting;
    this.isWaiting = true;
    const isWanted = () => this.isValid && this.pictureName === name;
    const show = (texture?: Texture) => {
      if (!isWanted()) {
        done();
        return;
      }
      this.isWaiting = false;
      if (texture && fitting) this.autoSetImage(texture, fitting.width, fitting.height);
      else if (texture) this.texture = texture;
      done(texture, true);
    };
    pictures.load(name, show, triesOnce ? undefined : isWanted);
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

  /** Draws the picture in grayscale, e.g. for a disabled button. */
  setGrayState(gray: boolean) {
    this.isGray = gray;
    this.redraw();
  }

  /** A custom shader that replaces the default one. */
  get material() {
    return this.customMaterial;
  }

  set material(material: Material | undefined) {
    this.customMaterial = material;
    this.redraw();
  }

  /**
   * Loads a picture from the file server or a full URL and fits it into a box. The callbacks are dropped if the sprite
   * is destroyed or given another picture first. With `failed`, it is requested only once, since its caller shows
   * something else then.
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
    const settle = (texture?: Texture, isWanted?: boolean) => {
      if (texture) done?.(texture);
      else if (isWanted) failed?.();
    };
    this.fetch(pictures.remoteAddress(url, noPrefix), { width, height }, settle, failed !== undefined);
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
   * Shows a picture and resizes the node, so that the whole picture fits into the box. The box defaults to the node's
   * size; in that case the picture is never scaled up.
   */
  autoSetImage(texture: Texture, width?: number, height?: number, done?: (texture: Texture) => void) {
    const boxWidth = width ?? this.node.width;
    const boxHeight = height ?? this.node.height;
    if (boxWidth * boxHeight !== 0) {
      let scale = Math.min(boxWidth / texture.width, boxHeight / texture.height);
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
    this.customMaterial = undefined;
    this.redraw();
    if (this.isWaiting) this.fetch(this.pictureName, this.fitting, () => {});
  }

  override onDestroy() {
    this.shown = undefined;
    this.redraw();
  }

  private redraw() {
    const { node, drawType, customMaterial } = this;
    const picture = this.shown && this.isGray ? withoutColor(this.shown) : this.shown;
    const isPlain = drawType === 'simple' && !customMaterial;
    this.drawing?.destroy();
    this.drawing = undefined;
    node.view.showPicture(isPlain ? picture : undefined);
    if (!picture || isPlain) return;
    if (customMaterial) this.drawing = customMaterial.draw(picture);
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

/** A cached grayscale copy of a texture. Unlike a filter, it costs nothing extra to render. */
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
  // Desaturates, then restores the transparency that the fill has covered.
  context.globalCompositeOperation = 'saturation';
  context.fillStyle = '#808080';
  context.fillRect(0, 0, width, height);
  context.globalCompositeOperation = 'destination-in';
  paintPicture(context, picture, 0, 0, width, height);
  const copy = new Texture({ source: new CanvasSource({ resource, resolution, autoGenerateMipmaps }) });
  gray.set(picture, copy);
  return copy;
}
