import { Button, Label, type PropsOf, Sprite } from '#engine';
import { text as styles } from '../theme.ts';
import { Panel } from './panel.tsx';

/** `main` is for the one thing that the player most likely wants here; a screen has few of them. */
export type ButtonLook = 'main' | 'plain' | 'gold' | 'danger';

export interface PushButtonProps extends PropsOf<Button> {
  text?: string;
  /** A picture before the text. */
  icon?: string;
  look?: ButtonLook;
}

/** A button with a text on it. `ref` gives its behaviour: `disabled`, `click`, `press()`. */
export function PushButton({
  text,
  icon,
  look = 'main',
  width = 200,
  height = 72,
  ...rest
}: PushButtonProps) {
  const iconSize = icon ? height * 0.6 : 0;
  return (
    <Button width={width} height={height} {...rest}>
      <Panel picture={`button-${look}`} width={width} height={height} />
      {icon && (
        <Sprite
          picture={icon}
          width={iconSize}
          height={iconSize}
          x={text ? iconSize / 2 - width / 2 + 14 : 0}
        />
      )}
      {text && (
        <Label
          {...styles.heading}
          name="text"
          string={text}
          x={iconSize / 2}
          y={3}
          fit={width - iconSize - 36}
        />
      )}
    </Button>
  );
}

/** Shows what something costs; a click pays it. */
export interface PriceButtonProps extends Omit<PushButtonProps, 'text'> {
  price: string | number;
  /** The price before a discount, struck through. */
  before?: string | number;
}

export const PriceButton = ({ price, before, ...rest }: PriceButtonProps) => (
  <PushButton text={String(price)} look="gold" {...rest}>
    {before !== undefined && <Label {...styles.hint} string={before} strike y={-48} />}
  </PushButton>
);

/** Closes the screen that it stands in: it sends "close" up the tree, unless it is given something else to do. */
export function CloseButton({ click, ...rest }: PropsOf<Button>) {
  let button: Button;
  return (
    <Button
      name="close"
      width={72}
      height={72}
      {...rest}
      ref={(it) => {
        button = it;
        rest.ref?.(it);
      }}
      click={click ?? (() => button.node.emitEvent('close'))}
    >
      <Sprite picture="close" width={64} height={64} />
    </Button>
  );
}
