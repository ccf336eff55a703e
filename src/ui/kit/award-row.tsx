import { build, Component, Label, Layout } from '#engine';
import {
  type AmountStyle,
  type Award,
  countText,
  type ItemCount,
  parseAwards,
  propById,
} from '../amounts.ts';
import type { Quality } from '../cells/prop-item.tsx';
import { text } from '../theme.ts';
import { AwardCell, ItemCell } from './cells.tsx';

/** An award text such as "2:5000,11:3", items, or the rows of a mall product. */
export type Awards = string | readonly (ItemCount | Award)[];

/** Makes the description bubble show a product's own name and remark instead of an item's. */
const NOT_AN_ITEM = -100;

/**
 * A row of awards, each with its amount in the right unit and a description on tap. Set `awards` again to replace them.
 * With a `width`, the row is aligned in it and shrinks to fit.
 *
 * ```tsx
 * <AwardRow awards="2:5000,11:3" size={72} width={320} align="left" />
 * ```
 */
export class AwardRow extends Component {
  size = 84;
  gap = 12;
  align: Layout['alignX'] = 'center';
  quality: Quality = 'rare';
  amountStyle: AmountStyle = 'wan';
  prefix = 'X';
  /** Awards beyond this number are left out. */
  max = Number.POSITIVE_INFINITY;
  /** Shows each award's name under its cell. */
  showsNames = false;
  /** Shown when there are no awards. */
  emptyText = '';
  private shown: Awards = [];

  get awards() {
    return this.shown;
  }

  set awards(awards: Awards) {
    this.shown = awards;
    if (this.loaded) this.draw();
  }

  override onLoad() {
    this.node.height ||= this.size;
    this.draw();
  }

  private draw() {
    const { node, shown } = this;
    const awards = (typeof shown === 'string' ? parseAwards(shown) : shown).slice(0, this.max);
    const needed = awards.length * (this.size + this.gap) - this.gap;
    const width = node.width || needed;
    // The cells are built smaller rather than scaled, since a small cell has a relatively larger count.
    const share = needed > width ? width / needed : 1;
    const size = this.size * share;
    const row = (
      <Layout name="cells" gapX={this.gap * share} alignX={this.align} width={width} height={size}>
        {awards.map((award) => this.cell(award, size))}
        {!awards.length && this.emptyText && <Label {...text.hint} string={this.emptyText} />}
      </Layout>
    );
    node.find('cells')?.destroy();
    node.addChild(build(row));
  }

  private cell(award: ItemCount | Award, size: number) {
    const { quality } = this;
    const { name, ...content } = contentOf(award);
    const props = { ...content, size, quality, count: countText(award, this.amountStyle, this.prefix) };
    return this.showsNames ? <AwardCell {...props} caption={name} /> : <ItemCell {...props} />;
  }
}

function contentOf(award: ItemCount | Award) {
  if ('propNum' in award) {
    return { name: propById(award.propId).name, item: award };
  }
  const { awardsName, awardsImage, remark = '' } = award;
  // The bubble shows only the description from "kind#description".
  const description = { propId: NOT_AN_ITEM, awardsName, awardsImage, remark: remark.replace(/^.*?#/, '') };
  return { name: awardsName, picture: awardsImage, description };
}
