import { unsafeEvalSupported, WebGLRenderer } from 'pixi.js';
import { requestMissingFiles } from './downloads.ts';
import { bus, GAME_HIDE, GAME_SHOW, KEY_UP } from './events.ts';
import { addFigures } from './figure.ts';
import { FrameStats } from './frame-stats.ts';
import { PageStore } from './page-store.ts';
import { pictures } from './pictures.ts';
import { stage } from './stage.ts';
import { isForInputMethod, openTextField } from './textfield.ts';
import { touches } from './touch.ts';
import { preparePictures, readPicture } from './web-pictures.ts';
import { type HttpOutcome, type HttpRequest, type OtherPage, type Socket, setWorld } from './world.ts';

/** A higher pixel ratio looks no sharper on a phone and costs rendering time. */
const MAX_PIXEL_RATIO = 2;
/** Textures per draw call. Each additional one makes the fragment shader slower. */
const MAX_TEXTURES = 8;

/** Milliseconds to wait for the page when looking for a newer version. */
const VERSION_TIMEOUT = 5000;

/** Seconds after which a lost graphics context is not expected to come back. Usually it does within one. */
const CONTEXT_TIMEOUT = 10;

/** Sets up `world` with the browser's APIs. */
export function useBrowserWorld() {
  const agent = navigator.userAgent;
  const store = new PageStore();
  const system = /iPhone|iPad|iPod/.test(agent) ? 'ios' : /Android/.test(agent) ? 'android' : 'other';
  setWorld({
    device: {
      system,
      isBrowser: !('nativeApp' in window),
      isMobile: system !== 'other' || /Mobile/.test(agent),
    },
    storage: store,
    secrets: store,
    post,
    openSocket: (url) => new BrowserSocket(url),
    openPage,
    isOutdated,
    reload: () => location.reload(),
    copyText: (text) => {
      navigator.clipboard?.writeText(text).catch(console.error);
    },
  });
  pictures.read = readPicture;
  window.addEventListener('online', requestMissingFiles);
}

function post(request: HttpRequest, done: (outcome: HttpOutcome) => void) {
  const link = new XMLHttpRequest();
  link.open('POST', request.url);
  for (const [name, value] of Object.entries(request.headers)) {
    // Browsers throw for other characters. Without them the server refuses a damaged token, and the player gets a new one.
    link.setRequestHeader(name, String(value).replace(/[^ -~]/g, ''));
  }
  link.timeout = request.timeout;
  link.onload = () => done({ status: link.status, body: link.responseText });
  link.ontimeout = () => done('timeout');
  link.onerror = () => done('offline');
  link.onabort = () => done('offline');
  link.send(request.body);
}

/** The page names the game's first script, whose name changes with every version. */
async function isOutdated(): Promise<boolean> {
  const firstScript = (page: Document) => page.querySelector('script[type=module]')?.getAttribute('src');
  const stop = new AbortController();
  const timer = setTimeout(() => stop.abort(), VERSION_TIMEOUT);
  try {
    const response = await fetch(location.href, { cache: 'no-store', signal: stop.signal });
    const newest = firstScript(new DOMParser().parseFromString(await response.text(), 'text/html'));
    return response.ok && Boolean(newest) && newest !== firstScript(document);
  } catch {
    return false;
  } finally {
    clearTimeout(timer);
  }
}

function openPage(text: string): OtherPage | undefined {
  const page = window.open('', '_blank');
  if (!page) return undefined;
  // The opened page must not be able to script the game's page.
  page.opener = null;
  page.document.title = text;
  page.document.body.textContent = text;
  page.document.body.style.cssText =
    'background: #041c3a; color: #eaf6ff; font: 20px sans-serif; text-align: center; padding-top: 40vh';
  return {
    get isClosed() {
      return page.closed;
    },
    show(url) {
      // The page shares the game's origin until it has loaded another: a "javascript:" address would run as the game.
      if (!/^https?:/.test(new URL(url, location.href).protocol)) throw new Error('This is no web page.');
      page.location.replace(url);
    },
    close: () => page.close(),
  };
}

class BrowserSocket implements Socket {
  onopen?: () => void;
  onmessage?: (frame: ArrayBuffer) => void;
  onerror?: (error: unknown) => void;
  onclose?: (reason: unknown) => void;
  private readonly socket: WebSocket;

  constructor(url: string) {
    const address = new URL(url, location.href);
    // Older browsers take only complete addresses that begin with "ws".
    address.protocol = address.protocol.replace('http', 'ws');
    this.socket = new WebSocket(address);
    this.socket.binaryType = 'arraybuffer';
    this.socket.onopen = () => this.onopen?.();
    this.socket.onmessage = (event) => this.onmessage?.(event.data);
    this.socket.onerror = (event) => this.onerror?.(event);
    // "Back" brings the page back without its connections, and browsers report those as lost only after a while.
    const leave = () => this.close();
    window.addEventListener('pagehide', leave);
    this.socket.onclose = (event) => {
      window.removeEventListener('pagehide', leave);
      this.onclose?.(event);
    };
  }

  get state() {
    const { readyState } = this.socket;
    return readyState === WebSocket.OPEN
      ? 'open'
      : readyState === WebSocket.CONNECTING
        ? 'connecting'
        : 'closed';
  }

  send(frame: ArrayBuffer) {
    this.socket.send(frame);
  }

  close() {
    this.socket.close();
  }
}

/**
 * Renders the stage into the page, starts the frame loop, and forwards touch and key input. Without `runsFrames`, the
 * caller steps and draws the stage. The parent's padding is what a notch or a home bar may cover.
 */
export async function showStage(parent: HTMLElement, { runsFrames = true } = {}): Promise<WebGLRenderer> {
  addFigures();
  // The renderer compiles code, which a site's security policy may forbid. Only trying tells, and is reported once.
  if (!unsafeEvalSupported()) {
    // @ts-expect-error: this part of the package has no types
    await import('pixi.js/unsafe-eval');
  }
  const renderer = new WebGLRenderer();
  const notice = blankNotice();
  try {
    await renderer.init({
      // High-density screens don't need antialiasing.
      antialias: pixelRatio() < MAX_PIXEL_RATIO,
      backgroundColor: 0x041c3a,
      powerPreference: 'high-performance',
      // We don't use the renderer's event system, DOM elements and other extensions.
      skipExtensionImports: true,
    });
  } catch (error) {
    parent.append(notice);
    throw error;
  }
  const { canvas } = renderer;
  const limitTextures = () => {
    renderer.limits.maxBatchableTextures = MAX_TEXTURES;
  };
  limitTextures();
  // The restored context sets the device's own limit, which is more than the existing shaders support.
  canvas.addEventListener('webglcontextrestored', limitTextures);
  canvas.style.cssText = 'position:absolute;inset:0;width:100%;height:100%;touch-action:none';
  parent.appendChild(canvas);

  const fillPage = () => {
    const ratio = pixelRatio();
    const width = Math.round(parent.clientWidth * ratio);
    const height = Math.round(parent.clientHeight * ratio);
    renderer.resize(width, height);
    const { paddingLeft, paddingBottom } = getComputedStyle(parent);
    const [side, bottom] = [paddingLeft, paddingBottom].map((length) => Number.parseFloat(length) * ratio);
    stage.resize(width, height, side, bottom);
  };
  fillPage();
  new ResizeObserver(fillPage).observe(parent);

  setWorld({ openTextField: (options) => openTextField(canvas, options) });
  listenToTouches(canvas);
  listenToKeys();
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) touches.cancelAll();
    bus.emits(document.hidden ? GAME_HIDE : GAME_SHOW);
  });

  let stats: FrameStats | undefined;
  setWorld({
    showFrameStats() {
      stats ??= new FrameStats(parent);
    },
  });

  let last = performance.now();
  let drawnAt = 0;
  const frame = (now: number) => {
    const began = performance.now();
    stage.step((now - last) / 1000);
    const stepped = performance.now();
    last = now;
    const { isLost } = renderer.context;
    // Browsers show a canvas without its context as a broken picture.
    canvas.style.opacity = isLost ? '0' : '';
    // Whatever is first drawn without a context would stay invisible when it is back.
    if (!isLost) {
      preparePictures(renderer);
      renderer.render(stage.root.view);
      drawnAt = stage.time;
      notice.remove();
    } else if (stage.time - drawnAt > CONTEXT_TIMEOUT) {
      parent.append(notice);
    }
    stats?.record(began, stepped);
    requestAnimationFrame(frame);
  };
  if (runsFrames) requestAnimationFrame(frame);
  return renderer;
}

/** It changes when the player zooms the page, or moves it to another screen. */
const pixelRatio = () => Math.min(window.devicePixelRatio || 1, MAX_PIXEL_RATIO);

/** Covers the page where the browser can't draw the game, so that nobody plays blindly. */
function blankNotice(): HTMLElement {
  const notice = document.createElement('div');
  notice.textContent = '无法显示游戏画面，请重新打开游戏或更换浏览器';
  notice.style.cssText =
    'position:absolute;inset:0;display:grid;place-items:center;background:#041c3a;color:#eaf6ff;font:20px sans-serif';
  return notice;
}

/** A key counts only if it was also pressed here, and not in a dialog of the browser or for an input method. */
function listenToKeys() {
  let pressed = '';
  window.addEventListener('keydown', (event) => {
    if (!event.repeat) pressed = isForInputMethod(event) ? '' : event.key;
  });
  window.addEventListener('keyup', ({ key }) => {
    const wasPressed = key === pressed;
    pressed = '';
    if (wasPressed) bus.emits(KEY_UP, key);
  });
}

function listenToTouches(canvas: HTMLCanvasElement) {
  // Offsets are relative to the canvas, so they stay correct when the page is rotated by CSS.
  const pointOf = ({ offsetX, offsetY }: PointerEvent) => {
    const { x, y, width, height } = stage.screenBoundingBox;
    const unit = canvas.clientWidth / width;
    return { x: x + offsetX / unit, y: y + height - offsetY / unit };
  };
  canvas.addEventListener('pointerdown', (event) => {
    // Keeps tracking the touch when it leaves the page.
    canvas.setPointerCapture(event.pointerId);
    touches.start(event.pointerId, pointOf(event));
  });
  canvas.addEventListener('pointermove', (event) => touches.move(event.pointerId, pointOf(event)));
  canvas.addEventListener('pointerup', (event) => touches.end(event.pointerId, pointOf(event)));
  canvas.addEventListener('pointercancel', (event) => touches.cancel(event.pointerId));
  // A mouse button that is released over a dialog of the browser is not reported.
  window.addEventListener('blur', () => touches.cancelAll());
  // The browser's menu would take the release of the button.
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());
}
