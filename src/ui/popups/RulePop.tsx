import {
  build,
  Component,
  Label,
  Layout,
  type Node,
  type Parts,
  ScrollView,
  Sprite,
  screen,
  sum,
} from '#engine';
import { PopupFrame } from '../kit/frame.tsx';
import { Panel } from '../kit/panel.tsx';
import { text } from '../theme.ts';
import { pokerRules, type RulePage, rulePages } from './rule-pages.ts';
import { RulePicture } from './rule-picture.tsx';

const WIDTH = 760;
const MAX_HEIGHT = 390;
const LINE_HEIGHT = 36;
const GAP = 22;
/** The left margin of each rule, which holds its number. */
const MARGIN = 70;

/** Shows a feature's rules: a built-in page, or a picture from the server. */
export class RulePop extends Component {
  scroller!: ScrollView;
  points!: Node;
  spt_rule!: RulePicture;
  tips!: Label;
  private pokerPart: keyof typeof pokerRules = 'exchange';

  initView(page: keyof typeof rulePages | 'PokerRule') {
    const { title, points }: RulePage = page === 'PokerRule' ? pokerRules[this.pokerPart] : rulePages[page];
    this.node.find('plate/title', Label)!.string = title;
    this.tips.node.active = page !== 'PayTurntableRule';
    this.showPoints(points);
  }

  showPoints(points: readonly string[]) {
    this.points.destroyChildren();
    for (const [index, point] of points.entries()) this.createRuleItem(index + 1, point, this.points);
  }

  /** Selects one section of the poker room's rules. Call it before `initView`. */
  initPokerRuleView(part: keyof typeof pokerRules) {
    this.pokerPart = part;
  }

  showSptRule(address: string, done?: () => void) {
    this.scroller.node.active = false;
    this.spt_rule.node.active = true;
    this.spt_rule.show(address, done);
  }

  scrollToTop() {
    this.spt_rule.scrollToTop();
  }

  createRuleItem(number: number, words: string, parent: Node) {
    parent.addChild(
      build(
        <Label
          {...text.body}
          string={words}
          wrap={WIDTH - MARGIN}
          align="left"
          lineHeight={LINE_HEIGHT}
          anchorY={1}
        >
          <Sprite picture="round" width={44} height={46} x={(MARGIN - WIDTH) / 2 - 36} y={-17}>
            <Label {...text.gold} string={String(number)} size={22} y={2} />
          </Sprite>
        </Label>,
      ),
    );
  }
}

/** The height of these rules, estimated with full-width characters. Whatever exceeds it scrolls. */
function heightFor(rules: readonly string[]) {
  const perLine = Math.floor((WIDTH - MARGIN) / text.body.size);
  const heights = rules.map((rule) => Math.ceil(rule.length / perLine) * LINE_HEIGHT + GAP);
  return Math.min(MAX_HEIGHT, sum(heights));
}

interface RuleFrameProps {
  part: Pick<Parts<RulePop>, 'scroller' | 'points' | 'spt_rule' | 'tips'>;
  /** The rules that will be shown, if they are known in advance. The frame shrinks to fit them. */
  rules?: readonly string[];
}

/** The layout shared by popups that have their own rules. */
export function RuleFrame({ part, rules }: RuleFrameProps) {
  const height = rules ? heightFor(rules) : MAX_HEIGHT;
  return (
    <PopupFrame title="规则说明" width={880} height={height + 210}>
      <Panel picture="well" width={810} height={height + 40} />
      <ScrollView ref={part.scroller} width={WIDTH} height={height}>
        <Layout
          nodeRef={part.points}
          type="column"
          alignX="right"
          gapY={GAP}
          padding={{ top: 6 }}
          width={WIDTH}
          grows
        />
      </ScrollView>
      <RulePicture ref={part.spt_rule} width={WIDTH} height={height} active={false} />
      <Label {...text.hint} ref={part.tips} string="注：如有疑问，请联系客服人员" y={-height / 2 - 45} />
    </PopupFrame>
  );
}

export default screen(RulePop, (_, part) => <RuleFrame part={part} />);
