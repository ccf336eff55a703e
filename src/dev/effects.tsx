import { Component, having, Label, Layout, ShaderEffect, type ShaderProgram, Sprite } from '#engine';
import { Sprite_HSL, text } from '#ui';
import { Glowing } from '../ui/effects/glowing.ts';
import { effects } from '../ui/effects/index.ts';

const SIZE = { width: 200, height: 132 };

/** Some seconds after a picture has gone for good it comes again. */
const AGAIN = 6;

/** Draws its picture by an effect, again and again from the beginning. */
class Repeated extends Component {
  program!: ShaderProgram;

  override onLoad() {
    let effect = this.node.addComponent(ShaderEffect, { program: this.program });
    if (!this.program.name.endsWith('Transfer')) return;
    this.every(AGAIN, () => {
      effect.destroy();
      effect = this.node.addComponent(ShaderEffect, { program: this.program });
    });
  }
}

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

/** A picture as it is, and drawn by every effect, each with its number. */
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
