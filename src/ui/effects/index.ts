import { ShaderEffect, type ShaderProgram } from '#engine';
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
 * All effects, indexed by their number. Importing this file loads every one, so code on the first screens imports
 * single effects from their own files.
 */
export const effects: ShaderProgram[] = [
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

/** Finds effects by name and by number. */
export const CustomMaterial = {
  /** Registers a program under the next number. A duplicate name is ignored. */
  addShader(program: ShaderProgram) {
    if (CustomMaterial.getShader(program.name))
      console.log(`addShader - shader already exist: ${program.name}`);
    else effects.push(program);
  },
  getShader: (name: string) => effects.find((program) => program.name === name),
  getShaderByIndex: (number: number): ShaderProgram | undefined => effects[number],
};

/** Draws its node's sprite with an effect given by name or number. */
export class ShaderHelper extends ShaderEffect {
  effect: string | number = 0;

  override start() {
    const { effect } = this;
    const program =
      typeof effect === 'string' ? CustomMaterial.getShader(effect) : CustomMaterial.getShaderByIndex(effect);
    if (!program) throw new Error(`There is no effect "${effect}".`);
    this.program = program;
    super.start();
  }
}
