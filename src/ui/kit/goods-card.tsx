import { type Element, Label, type NodeProps, Sprite } from '#engine';
import { text } from '../theme.ts';
import { PriceButton } from './buttons.tsx';
import { Panel } from './panel.tsx';
import { Sparkles } from './sparkles.tsx';

const LOOKS = {
  plain: { picture: 'card', glow: 0x9fe4ff },
  epic: { picture: 'card-epic', glow: 0xf3b8ff },
  gold: { picture: 'card-gold', glow: 0xfff0a0 },
};

export interface GoodsCardProps extends NodeProps {
  /** A text, or an element such as digits, along the top edge. */
  title?: string | Element;
  /** A picture's local name, or its path on the file server. */
  picture?: string;
  /** The box that the picture is fitted into; by default all the space between title and note. */
  pictureSize?: [width: number, height: number];
  /** One line above the button, such as a bonus or the stock. */
  note?: string;
  /** The text of a flag at the left edge, below the title, such as "8折". */
  tag?: string;
  /** The button's text, such as "￥6". */
  price: string | number;
  /** The picture of the currency, where the price isn't money. */
  currency?: string;
  /** Greys the button out and replaces the price, such as "已购买". */
  soldOut?: string | false;
  /** Greys the button out, but keeps its price and its tap, so that `onBuy` can say why. */
  isUnavailable?: boolean;
  look?: keyof typeof LOOKS;
  onBuy?: () => void;
}

const TITLE_HEIGHT = 52;
const NOTE_HEIGHT = 26;
const BUTTON_HEIGHT = 64;
const MARGIN = 12;

/** A product card: title, picture, note and price button (its node is called "BuyBtn"). Children are drawn on top. */
export function GoodsCard(props: GoodsCardProps) {
  const {
    title,
    picture,
    pictureSize,
    note,
    tag,
    price,
    currency,
    soldOut,
    isUnavailable,
    look,
    onBuy,
    children,
    ...rest
  } = props;
  const { width = 220, height = 290 } = rest;
  const { picture: ground, glow } = LOOKS[look ?? 'plain'];
  const buttonY = MARGIN + (BUTTON_HEIGHT - height) / 2;
  const noteY = buttonY + (BUTTON_HEIGHT + NOTE_HEIGHT) / 2;
  const top = height / 2 - (title ? TITLE_HEIGHT : MARGIN);
  const bottom = noteY + (note ? NOTE_HEIGHT : -NOTE_HEIGHT) / 2;
  const [pictureWidth, pictureHeight] = pictureSize ?? [width - 4 * MARGIN, top - bottom];
  const innerWidth = width - 3 * MARGIN;
  return (
    <node name="GoodsCard" {...rest} width={width} height={height}>
      <Panel picture={ground} width={width} height={height} />
      <node name="showcase" y={(top + bottom) / 2}>
        <Sprite picture="halo" width={innerWidth} height={(top - bottom) * 1.4} color={glow} opacity={200} />
        {picture && (
          <Sprite name="picture" ref={(it) => it.loadPropImage(picture, pictureWidth, pictureHeight)} />
        )}
        {!soldOut && <Sparkles width={pictureWidth * 0.8} height={pictureHeight * 0.7} count={2} />}
      </node>
      <node y={height / 2 - 32}>
        {typeof title === 'string' ? (
          <Label {...text.gold} name="title" string={title} size={28} fit={innerWidth} />
        ) : (
          title
        )}
      </node>
      {note && <Label {...text.count} name="note" string={note} size={20} y={noteY} fit={innerWidth} />}
      <PriceButton
        name="BuyBtn"
        look={isUnavailable ? 'off' : 'green'}
        price={soldOut || price}
        icon={soldOut ? undefined : currency}
        disabled={Boolean(soldOut)}
        width={Math.min(innerWidth, 190)}
        height={BUTTON_HEIGHT}
        y={buttonY}
        click={onBuy}
      />
      {tag && <CornerTag text={tag} x={30 - width / 2} y={top - 26} />}
      {children}
    </node>
  );
}

interface CornerTagProps extends NodeProps {
  text?: string;
  textRef?: (it: Label) => void;
}

/** A small red flag for the corner of a card. Its text grows with `height`. */
export const CornerTag = ({
  text: words = '',
  textRef,
  width = 80,
  height = 40,
  ...rest
}: CornerTagProps) => (
  <Sprite name="tag" picture="flag" width={width} height={height} rotation={-10} {...rest}>
    <Label
      {...text.count}
      ref={textRef}
      string={words}
      size={Math.max(16, height / 2)}
      outline={{ color: 0x8f0d2c, width: height / 8 }}
      x={-4}
      y={1}
      fit={width - height / 2}
    />
  </Sprite>
);
