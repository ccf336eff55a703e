/*
 * Shows a grid of pictures: one plain, one for each program in `effects`, and one changed by
 * `Sprite_HSL`. `cell` builds the plain and the program cells, and `Repeated` attaches the shader
 * to the picture. A transition would soon be over, so it is started anew at intervals.
 */
import { Component, having, Label, Layout, ShaderEffect, type ShaderProgram, Sprite } from '#engine';
import { Glowing } from '#src/ui/effects/glowing.ts';
import { effects } from '#src/ui/effects/index.ts';
import { Sprite_HSL, text } from '#ui';

const SIZE = { width: 200, height: 132 };

/** Seconds after which a one-off transition restarts. */
const AGAIN = 6;

/** Applies an effect to its picture, and restarts transitions periodically. */
class Repeated extends Component {
  program!: ShaderProgram;

  override onLoad() {
    let effect = this.node.addComponent(ShaderEffect, { program: this.program });
    // The name alone decides: a program whose name doesn't end in "Transfer" keeps its first
    // effect for good.
    if (!this.program.name.endsWith('Transfer')) return;
    this.every(AGAIN, () => {
      // The old effect has to go first, or one more would be added to the node on every round.
      // `effect` then points to the new one for the next round.
      effect.destroy();
      effect = this.node.addComponent(ShaderEffect, { program: this.program });
    });
  }
}

/**
 * Without a program no component is attached, which gives the plain picture to compare with.
 */
const cell = (name: string, program?: ShaderProgram) => (
  <node width={206} height={168}>
    <Sprite
      name={name}
      picture={program === Glowing ? 'clownfish' : 'bay'}
      {...SIZE}
      y={12}
      also={program && having(Repeated, { program })}
    />
    <Label {...text.hint} string={name} size={16} y={-68} />
  </node>
);

/** A picture without an effect, and with each numbered effect. */
export const effectList = () => (
  <node fill>
    <Sprite picture="white" color={0} fill />
    <Layout type="grid" gapX={4} width={1264} height={700}>
      {cell('plain')}
      {effects.map((program, number) => cell(`${number} ${program.name}`, program))}
      <node width={206} height={168}>
        <Sprite name="HSL" picture="bay" {...SIZE} y={12} also={having(Sprite_HSL, { dH: 120 })} />
        <Label {...text.hint} string="Sprite_HSL" size={16} y={-68} />
      </node>
    </Layout>
  </node>
);
