import { AccessibilitySystem, DOMPipe, EventSystem, extensions, WebGLRenderer } from 'pixi.js';

/** The capabilities that the fake graphics card reports. All other calls return nothing. */
const answers: Record<string, unknown> = {
  getContextAttributes: { stencil: true },
  getExtension: null,
  getParameter: 16,
  getShaderParameter: true,
  getShaderPrecisionFormat: { precision: 23 },
};

/** The textures and buffers that have been created on the fake card and not deleted. */
export const allocated = { textures: new Set<object>(), buffers: new Set<object>() };

function allocate(live: Set<object>) {
  const handle = {};
  live.add(handle);
  return handle;
}

/** A fake WebGL context that draws nothing. Each constant's value is its own name. */
const card = new Proxy<Record<string | symbol, unknown>>(
  {
    // Every program links successfully and has no attributes or uniforms.
    getProgramParameter: (_: unknown, name: string) => Number(name === 'LINK_STATUS'),
    createTexture: () => allocate(allocated.textures),
    deleteTexture: (handle: object) => allocated.textures.delete(handle),
    createBuffer: () => allocate(allocated.buffers),
    deleteBuffer: (handle: object) => allocated.buffers.delete(handle),
  },
  {
    get(known, key) {
      if (!(key in known)) {
        const isConstant = /^[A-Z\d_]+$/.test(String(key));
        const answer = String(key).startsWith('create') ? {} : answers[String(key)];
        known[key] = isConstant ? key : () => answer;
      }
      return known[key];
    },
  },
);

/** The real renderer on a fake WebGL context, so that only its CPU work remains. */
export async function createBlindRenderer(): Promise<WebGLRenderer> {
  Object.assign(globalThis, { requestAnimationFrame: () => 0, cancelAnimationFrame() {} });
  extensions.remove(DOMPipe, EventSystem, AccessibilitySystem);
  const canvas = { style: {}, addEventListener() {}, removeEventListener() {} };
  const renderer = new WebGLRenderer();
  await renderer.init({
    canvas: canvas as unknown as HTMLCanvasElement,
    context: card as unknown as WebGL2RenderingContext,
    skipExtensionImports: true,
    // Its collector frees what has been unused for a minute, which would hide leaks.
    gcActive: false,
  });
  return renderer;
}
