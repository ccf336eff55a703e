import {
  Button,
  build,
  DISABLED_CHANGE,
  having,
  Label,
  type Outline,
  type PropsOf,
  Sprite,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_START,
} from '#engine';
import { CLOSE } from '#framework';
import { CornerFix } from '../behaviours/corner-fix.ts';
import { colors, text as styles, TOUCH_SIZE } from '../theme.ts';
import { Panel } from './panel.tsx';

/**
 * `main` is for the primary action; a screen has few of them. `off` is grey like a disabled button but still responds
 * to taps, so that it can explain what is missing.
 */
export type ButtonLook = keyof typeof OUTLINES;

const outline = (color: number): Outline => ({ color, width: 6 });
const OUTLINES = {
  main: outline(0x9a3200),
  plain: outline(0x0d4499),
  gold: outline(0x8f4f00),
  green: outline(0x2b7504),
  danger: outline(0x951230),
  off: outline(0x4f6380),
};

/** A text button's default height. */
const HEIGHT = 76;

/** A button's background: highlighted while pressed, grey while disabled. */
class ButtonFace extends Sprite {
  look: ButtonLook = 'main';
  private light?: Sprite;

  override onLoad() {
    const button = this.node.parent?.getComponent(Button);
    if (!button) return;
    this.listen(button.node, DISABLED_CHANGE, () => this.show(button));
    this.listen(button.node, TOUCH_START, () => this.shine(!button.disabled));
    this.listen(button.node, TOUCH_END, () => this.shine(false));
    this.listen(button.node, TOUCH_CANCEL, () => this.shine(false));
    this.show(button);
  }

  show({ disabled, node }: Button) {
    const look = disabled ? 'off' : this.look;
    this.picture = `button-${look}`;
    const label = node.find('text', Label);
    if (label) label.outline = OUTLINES[look];
  }

  private shine(shines: boolean) {
    if (shines && !this.light) {
      const { width, height } = this.node;
      const light = build(<Panel picture={this.picture} width={width} height={height} opacity={90} />);
      light.view.blendMode = 'add';
      this.light = this.node.addChild(light).getComponent(Sprite);
    }
    if (this.light) this.light.node.active = shines;
  }
}

/** The behaviour of a `PushButton`: a button whose text can be changed. */
export class TextButton extends Button {
  get text() {
    return this.node.find('text', Label)!.string;
  }

  set text(text: string) {
    this.node.find('text', Label)!.string = text;
  }

  setLook(look: ButtonLook) {
    const [face] = this.node.getComponentsBelow(ButtonFace);
    face!.look = look;
    face!.show(this);
  }
}

export interface PushButtonProps extends PropsOf<TextButton> {
  /** A picture before the text. */
  icon?: string;
  look?: ButtonLook;
}

/**
 * A text button. `ref` receives its `TextButton` (`text`, `disabled`, `click`, `press()`, `setLook()`); the label's
 * node is called "text".
 */
export function PushButton({ text = '', icon, look = 'main', children, ...rest }: PushButtonProps) {
  const { width = 200, height = HEIGHT } = rest;
  // A low face is scaled as a whole, since squeezing its middle would leave notches in its rounded sides.
  const scale = Math.min(1, height / HEIGHT);
  const face = { width: width / scale, height: height / scale, scale };
  const iconSize = icon ? height * 0.62 : 0;
  const iconX = text ? 22 + iconSize / 2 - width / 2 : 0;
  return (
    <TextButton name="Button" {...rest} width={width} height={height}>
      <ButtonFace type="sliced" picture={`button-${look}`} look={look} {...face} />
      {icon && <Sprite picture={icon} width={iconSize} height={iconSize} x={iconX} y={4} />}
      <Label
        {...styles.heading}
        name="text"
        string={text}
        size={Math.round(height * 0.4)}
        outline={OUTLINES[look]}
        x={iconSize / 2}
        y={5}
        fit={width - iconSize - 44}
      />
      {children}
    </TextButton>
  );
}

interface PriceButtonProps extends Omit<PushButtonProps, 'text'> {
  price: string | number;
  /** The price before a discount, struck through. */
  before?: string | number;
}

/** A buy button that shows a price. Pass the currency's picture as `icon`. */
export const PriceButton = ({ price, before, ...rest }: PriceButtonProps) => (
  <PushButton look="green" {...rest} text={String(price)}>
    {before !== undefined && (
      <Label {...styles.count} name="before" string={String(before)} strike color={colors.hint} y={48} />
    )}
  </PushButton>
);

/**
 * Closes the enclosing screen by emitting a bubbling `CLOSE`, unless it is given its own `click`. It stands at the upper
 * right, or at the upper left where the host's own buttons would cover it.
 */
export function CloseButton({ click, ref, ...rest }: PropsOf<Button>) {
  return (
    <Button
      name="close"
      width={76}
      height={76}
      also={having(CornerFix, { mirrors: true })}
      {...rest}
      ref={(it) => {
        it.click = click ?? (() => it.node.emitEvent(CLOSE));
        ref?.(it);
      }}
    >
      <Sprite picture="close" width={68} height={72} />
    </Button>
  );
}

export interface IconButtonProps extends PropsOf<Button> {
  icon: string;
  /** A label over its lower edge. */
  caption?: string;
  /** Puts the icon on a round background. */
  round?: boolean;
  /** By default the icon fills the button or its round background. */
  iconSize?: number;
}

/** An icon button, like those around the lobby. */
export function IconButton({ icon, caption, round, iconSize, children, ...rest }: IconButtonProps) {
  const { width = 84, height = 84 } = rest;
  const size = iconSize ?? Math.min(width, height) * (round ? 0.62 : 0.86);
  return (
    <Button {...rest} width={width} height={height}>
      {round && <Sprite picture="round" width={width} height={height * 1.04} />}
      <Sprite name="icon" picture={icon} width={size} height={size} y={caption && !round ? 6 : 2} />
      {caption && (
        <Label {...styles.count} name="caption" string={caption} y={6 - height / 2} fit={width + 20} />
      )}
      {children}
    </Button>
  );
}

/** The round question mark that opens rules or a hint. */
export const HelpButton = ({
  size = 64,
  ...rest
}: Omit<IconButtonProps, 'icon' | 'width' | 'height'> & { size?: number }) => (
  <IconButton icon="icon-help" round width={size} height={size} {...rest} />
);

interface PageArrowProps extends PropsOf<Button> {
  /** -1 points left, 1 right. */
  side: -1 | 1;
  /** Puts the arrow on a round button. */
  round?: boolean;
  size?: number;
}

/** Turns to another page or card. Its node is called "previous" or "next". */
export function PageArrow({ side, round, size = round ? 84 : 64, ...rest }: PageArrowProps) {
  const arrow = round ? size * 0.62 : size;
  return (
    <Button
      name={side < 0 ? 'previous' : 'next'}
      width={Math.max(size, TOUCH_SIZE)}
      height={round ? size : size * 1.5}
      {...rest}
    >
      {round && <Sprite picture="round" width={size} height={size * 1.04} />}
      <Sprite picture="arrow" width={arrow * 0.83} height={arrow} y={round ? 2 : 0} scaleX={side} />
    </Button>
  );
}

/** Leaves a view that fills the screen. */
export const BackButton = (props: PropsOf<Button>) => (
  <PageArrow name="back" side={-1} round right={16} {...props} />
);

/** Enables a paging arrow, or disables and dims it. It is cheap enough to call in every frame. */
export function enableArrow(arrow: Button, isEnabled: boolean) {
  if (arrow.disabled === isEnabled) arrow.disabled = !isEnabled;
  arrow.node.opacity = isEnabled ? 255 : 70;
}
