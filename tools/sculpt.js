import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { launchBrowser } from './browser.js';
import { root } from './setup.js';

// Renders the models in `assets/models` to pictures for the game, either all of them or the named ones:
//   node tools/sculpt.js fish_shayu fish_jinshayu
//   node tools/sculpt.js --draft --out /tmp/pictures fish_shayu
//
// A model is a function of a point in space. The code before the first model of each file is shared by all files, in
// file name order. A model starts with a header line: its name, its width in the game, and the camera angles in degrees
// from above and from the side:
//   //@ fish_shayu 250 16 -16
// A model that also has a height, such as 1600x960, is a background that fills its picture.
const args = process.argv.slice(2);
const isDraft = take('--draft') !== undefined;
const outDir = take('--out', true) ?? join(root, 'assets/pictures/room');

function take(option, hasValue = false) {
  const at = args.indexOf(option);
  return at < 0 ? undefined : args.splice(at, hasValue ? 2 : 1).at(-1);
}

/** Pixels per game unit. Small models may be shown enlarged, so they get a higher resolution. */
const sharpness = (width, isBackground) => (isBackground ? 0.8 : isDraft ? 1 : width < 200 ? 2 : 1.5);

const folder = join(root, 'assets/models');
const texts = readdirSync(folder)
  .sort()
  .map((file) => readFileSync(join(folder, file), 'utf8').split(/^\/\/@ /m));
const shared = texts.map(([head]) => head).join('\n');
const models = texts
  .flatMap(([, ...list]) => list)
  .map((text) => {
    const [head, ...code] = text.split('\n');
    const [name, width, above, side] = head.split(' ');
    const [wide, high] = width.split('x').map(Number);
    return { name, width: wide, height: high, tilt: [Number(above), Number(side)], code: code.join('\n') };
  })
  .filter(({ name }) => !args.length || args.includes(name));

const launched = await launchBrowser();
const browser = await chromium.connect(launched.wsEndpoint());
const page = await browser.newPage();
await page.addScriptTag({ content: `${renderModel}` });
for (const { name, width, height: fullHeight, tilt, code } of models) {
  const scale = sharpness(width, fullHeight !== undefined) * (isDraft && fullHeight ? 0.5 : 1);
  try {
    const source = `#version 300 es\nprecision highp float;\nprecision highp int;\n${fullHeight ? '#define PLACE\n' : ''}${shared}\n${code}`;
    const { picture, height } = await page.evaluate((options) => renderModel(options), {
      source,
      tilt,
      width: Math.round(width * scale),
      backgroundHeight: fullHeight && Math.round(fullHeight * scale),
    });
    const file = isDraft ? name : `${name}@${scale}x`;
    writeFileSync(join(outDir, `${file}.webp`), Buffer.from(picture.split(',')[1], 'base64'));
    console.log(`${name}: ${width} x ${Math.round(height / scale)}`);
  } catch (error) {
    console.error(`${name}: ${error.message}`);
    process.exitCode = 1;
  }
}
await browser.close();
await launched.close();

/** Runs in the browser page: finds the model's bounds, renders it to fill the picture, and returns the image file. */
async function renderModel({ source, tilt, width, backgroundHeight }) {
  const canvas = new OffscreenCanvas(1, 1);
  const gl = canvas.getContext('webgl2', { premultipliedAlpha: false, preserveDrawingBuffer: true });
  const program = gl.createProgram();
  const corners = `#version 300 es
    void main() { gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4. - 1., 0, 1); }`;
  for (const [type, text] of [
    [gl.VERTEX_SHADER, corners],
    [gl.FRAGMENT_SHADER, source],
  ]) {
    const shader = gl.createShader(type);
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(shader));
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);
  const uniform = (name) => gl.getUniformLocation(program, name);
  gl.uniform2f(uniform('tilt'), ...tilt);
  gl.enable(gl.SCISSOR_TEST);

  /** Renders in tiles, since the browser aborts draw calls that take too long. */
  const draw = (wide, high, frame, isFine) => {
    canvas.width = wide;
    canvas.height = high;
    gl.viewport(0, 0, wide, high);
    gl.uniform2f(uniform('size'), wide, high);
    gl.uniform4f(uniform('frame'), ...frame);
    gl.uniform1i(uniform('isFine'), isFine);
    for (let y = 0; y < high; y += 64) {
      for (let x = 0; x < wide; x += 64) {
        gl.scissor(x, y, 64, 64);
        gl.drawArrays(gl.TRIANGLES, 0, 3);
        gl.finish();
      }
    }
    const pixels = new Uint8Array(wide * high * 4);
    gl.readPixels(0, 0, wide, high, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    return pixels;
  };

  const REACH = 2.2;
  const COARSE = 220;
  const outline = backgroundHeight ? [] : draw(COARSE, COARSE, [-REACH, -REACH, REACH, REACH], 0);
  const box = [COARSE, COARSE, 0, 0];
  for (let i = 0; i < COARSE * COARSE; i++) {
    if (!outline[i * 4 + 3]) continue;
    const [x, y] = [i % COARSE, Math.floor(i / COARSE)];
    box.splice(
      0,
      4,
      Math.min(box[0], x),
      Math.min(box[1], y),
      Math.max(box[2], x + 1),
      Math.max(box[3], y + 1),
    );
  }
  const frame = box.map((edge, i) => ((edge + (i < 2 ? -0.7 : 0.7)) / COARSE) * 2 * REACH - REACH);
  const height = backgroundHeight ?? Math.round((width * (frame[3] - frame[1])) / (frame[2] - frame[0]));

  // A rough first pass finds the edges, so that only they need the finer second pass.
  const first = gl.createTexture();
  const rough = draw(width, height, frame, 0);
  gl.bindTexture(gl.TEXTURE_2D, first);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, rough);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.NEAREST);
  draw(width, height, frame, 1);
  const blob = await canvas.convertToBlob({ type: 'image/webp', quality: 0.9 });
  gl.getExtension('WEBGL_lose_context').loseContext();
  const reader = new FileReader();
  await new Promise((resolve) => {
    reader.onload = resolve;
    reader.readAsDataURL(blob);
  });
  return { picture: reader.result, height };
}
