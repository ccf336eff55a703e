import type { ShaderProgram } from '#engine';
import { Dissolve } from './dissolve.ts';
import { DynamicBlurTransfer } from './dynamic-blur-transfer.ts';
import { Fluxay } from './fluxay.ts';
import { FluxaySuper } from './fluxay-super.ts';
import { GaussBlurs } from './gauss-blurs.ts';
import { Glowing } from './glowing.ts';
import { MaskShader } from './mask-shader.ts';
import { Mosaic } from './mosaic.ts';
import { Outline } from './outline.ts';
import { OverlayShader } from './overlay-shader.ts';
import { Perspective } from './perspective.ts';
import { RadialBlur } from './radial-blur.ts';
import { RainShader } from './rain-shader.ts';
import { Transfer } from './transfer.ts';
import { UnfoldTransfer } from './unfold-transfer.ts';
import { Water } from './water.ts';
import { WaveShader, WaveShaderSlow } from './wave-shader.ts';
import { WindowTransfer } from './window-transfer.ts';
import { ZoomBlurTransfer } from './zoom-blur-transfer.ts';

/**
 * Every effect, each at the place of its number. A screen imports the one that it shows from its own file, so that
 * players fetch no others.
 */
export const effects: readonly ShaderProgram[] = [
  Dissolve,
  DynamicBlurTransfer,
  Fluxay,
  FluxaySuper,
  GaussBlurs,
  Glowing,
  MaskShader,
  Mosaic,
  Outline,
  OverlayShader,
  Perspective,
  RadialBlur,
  RainShader,
  Transfer,
  UnfoldTransfer,
  Water,
  WaveShader,
  WaveShaderSlow,
  WindowTransfer,
  ZoomBlurTransfer,
];
