/*
 * Puts samples of the engine's drawing on one screen, each at a fixed place. The shaders, the
 * clip, the moving component and the curve are prepared first, and the scene at the end attaches
 * them to its nodes, mostly through `also`. The shader programs name their parameters, and their
 * `start` and `update` hooks supply values for them.
 */
import {
  type Clip,
  Component,
  Digits,
  easings,
  having,
  Label,
  playing,
  RenderGroup,
  RichText,
  ShaderEffect,
  type ShaderProgram,
  Shape,
  Sprite,
  Trail,
} from '#engine';
import { colors, SeaBackdrop, text } from '#ui';

/**
 * Each pixel reads the picture up to 0.02 away from its own place. Because `uv.yx` swaps the axes,
 * the sideways shift depends on the height and the upward shift on the width, which bends the
 * picture instead of stretching it. With `time * 4.0` the motion repeats after 2π / 4, about 1.57
 * seconds.
 */
const ripple: ShaderProgram = {
  name: 'ripple',
  params: [{ name: 'time', type: 'number' }],
  frag: `
uniform sampler2D texture;
uniform float time;
varying vec2 uv;
void main() {
  gl_FragColor = texture2D(texture, uv + 0.02 * sin(uv.yx * 20.0 + time * 4.0));
}`,
  // The waves move only because the time is handed over again here; with a fixed value the picture
  // would be bent but still.
  update: (_, material) => material.setParamValue('time', material.playTime),
};

/** A plain colour, passed through every kind of shader parameter. */
const paint: ShaderProgram = {
  name: 'paint',
  params: [
    { name: 'tone', type: 'vec3' },
    { name: 'strength', type: 'vec2', defaultValue: 0.5 },
  ],
  defines: [
    { name: 'WITH_TONE', value: true },
    { name: 'OPAQUE', value: false },
  ],
  frag: `
uniform sampler2D texture;
uniform vec4 color;
uniform vec3 tone;
uniform vec2 strength;
varying vec2 uv;
void main() {
  gl_FragColor = texture2D(texture, uv) * color;
#if WITH_TONE
  gl_FragColor.rgb *= tone * (strength.x + strength.y);
#endif
#if OPAQUE
  gl_FragColor.a = 1.0;
#endif
}`,
  // `tone` has no default in `params`, so it gets its value here. Its middle part is 0, which
  // removes all green whatever colour the sprite has.
  start: (_, material) => material.setParamValue('tone', [1, 0, 0.5]),
};

/**
 * Each key holds a time, a value and, after the first, the easing that leads to it. Both tracks
 * end on the value they began with, 1 and -8, so the endless repetition shows no jump.
 */
const bob: Clip = {
  name: 'bob',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    scaleY: [
      [0, 1],
      [0.5, 0.85, easings.sine.inOut],
      [1, 1, easings.sine.inOut],
    ],
    rotation: [
      [0, -8],
      [0.5, 8, easings.sine.inOut],
      [1, -8, easings.sine.inOut],
    ],
  },
};

/** Moves its node along an ellipse. */
class Comet extends Component {
  /**
   * Seconds since the start, used as an angle in radians, so one round takes 2π, about 6.28
   * seconds.
   */
  private age = 0;

  override update(seconds: number) {
    this.age += seconds;
    // The centre is (400, -180). At age 0 the node is at (560, -180), and it stays within 160
    // units sideways and 110 up or down.
    this.node.setPosition(400 + Math.cos(this.age) * 160, -180 + Math.sin(this.age) * 110);
  }
}

/**
 * The points run from x = -200 to x = 190 in steps of 10, with heights between -30 and 30. The
 * shape below marks points 0 and 39 with circles, so a shorter list would leave the second circle
 * without a centre.
 */
const wave = Array.from({ length: 40 }, (_, i) => ({ x: i * 10 - 200, y: Math.sin(i / 4) * 30 }));

/** Samples of what the engine can draw: texts, numbers, shapes, clips, shaders and the trail. */
export const drawing = () => (
  <node fill>
    <SeaBackdrop />
    <Label {...text.title} string="文字、数字与图形" y={310} />
    <RichText
      {...text.body}
      align="left"
      wrap={460}
      x={-350}
      y={170}
      string={
        '每天<color=#FFE04A>10:00-22:00</color>开放，前<size=40><color=#FFE04A>3</color></size>名可得<img src="coins-2"/>。<br/>' +
        '<outline=#A03000 width=6>描边</outline>、<i>斜体</i>、<u>下划线</u>。'
      }
    />
    <Label {...text.hint} string="原价 ￥30" strike x={-520} y={50} />
    <Digits font="gold" string=":2;5<" size={64} x={-340} y={50} />
    <Digits font="white" size={64} x={-350} y={-40} ref={(it) => it.updateCountText(0, 88888888, 60)} />
    <Shape
      x={-350}
      y={-180}
      plan={(it) =>
        it.polyline(wave, colors.gold).circle(wave[0]!, 12, colors.bad).circle(wave[39]!, 12, colors.good)
      }
    />
    <Sprite
      picture="clownfish"
      x={60}
      y={120}
      width={150}
      height={150}
      also={having(ShaderEffect, { program: ripple })}
    />
    <Sprite
      picture="clownfish"
      x={240}
      y={120}
      width={150}
      height={150}
      ref={(it) => it.setGrayState(true)}
    />
    <Sprite picture="clownfish" x={420} y={120} width={150} height={150} also={playing(bob)} />
    <node x={60} y={-120}>
      <Sprite picture="white" width={240} height={90} color={0} />
      <Sprite
        picture="white"
        x={-70}
        width={60}
        height={60}
        opacity={102}
        also={having(ShaderEffect, { program: paint })}
      />
      <node x={0} opacity={51}>
        <Sprite
          picture="white"
          width={60}
          height={60}
          color={0xff0000}
          also={having(ShaderEffect, { program: paint })}
        />
      </node>
    </node>
    {/* A test shows this layer after a while. It has one picture more than fit into a draw call. */}
    <node name="later" x={-540} y={-300} active={false} also={having(RenderGroup)}>
      {Array.from({ length: 9 }, (_, index) => (
        <Label string="■" size={40} color={index < 8 ? 0xff0000 : 0x00ff00} x={index * 50} />
      ))}
    </node>
    <Trail color={colors.gold} zOrder={1} also={having(Comet)} />
  </node>
);
