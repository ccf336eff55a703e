import { build, easings, fadeOut, type Node, type Point, repeat, scaleTo } from '#engine';
import { Panel } from './panel.tsx';
import { PrizeSpinner } from './prize-spinner.ts';

/** Seconds for which a cell glows after the light has left it. */
const AFTERGLOW = 0.22;
/** How far the light reaches beyond a cell. */
const GLOW = 14;

/** The positions of cells around the edge of a grid, clockwise from the top left: 3 × 3 gives eight, 4 × 3 ten. */
export function ringPlaces(columns: number, rows: number, stepX: number, stepY = stepX): Point[] {
  const side = (length: number, cell: (index: number) => [number, number]) =>
    Array.from({ length: length - 1 }, (_, index) => cell(index));
  return [
    ...side(columns, (index) => [index, 0]),
    ...side(rows, (index) => [columns - 1, index]),
    ...side(columns, (index) => [columns - 1 - index, rows - 1]),
    ...side(rows, (index) => [0, rows - 1 - index]),
  ].map(([column, row]) => ({ x: (column - (columns - 1) / 2) * stepX, y: ((rows - 1) / 2 - row) * stepY }));
}

/**
 * A light that runs over its node's children, in their order. They need a size, and may be replaced between draws. See
 * `PrizeSpinner` for how to start it.
 *
 * ```tsx
 * <PrizeRing ref={part.ring}>{ringPlaces(3, 3, 120).map((place) => <ItemCell {...place} />)}</PrizeRing>
 * ```
 */
export class PrizeRing extends PrizeSpinner {
  override duration = 4;
  override laps = 4;
  override easing = easings.quad.inOut;
  /** Called when a cell is lit or unlit, for cells that change their look. */
  onLight?: (cell: Node, isLit: boolean) => void;
  private lit?: Node;

  get count() {
    return this.node.children.length;
  }

  protected showPlace() {}

  protected onCell(index: number) {
    this.light(this.node.children[index]);
  }

  protected onState(state: 'spinning' | 'won' | 'idle') {
    this.light(state === 'idle' ? undefined : this.node.children[this.index]);
    if (state === 'won') this.lit?.find('ring-light')?.run(repeat(3, scaleTo(0.1, 1.12), scaleTo(0.1, 1)));
  }

  private light(cell?: Node) {
    const { lit } = this;
    if (cell === lit) return;
    this.lit = cell;
    if (lit?.isValid) {
      lit.find('ring-light')?.run(fadeOut(AFTERGLOW, easings.quad.out));
      this.onLight?.(lit, false);
    }
    if (!cell) return;
    const light = cell.find('ring-light') ?? cell.addChild(lightFor(cell), 1);
    light.stopActions();
    light.opacity = 255;
    light.scale = 1;
    this.onLight?.(cell, true);
  }
}

function lightFor({ box: { x, y, width, height } }: Node) {
  const size = { width: width + GLOW * 2, height: height + GLOW * 2 };
  return build(
    <Panel name="ring-light" picture="ring-light" {...size} x={x + width / 2} y={y + height / 2} />,
  );
}
