/*
 * Shows rules either as numbered paragraphs or as one picture, in two scroll views that occupy the
 * same place and start hidden. `initView` looks up a built-in page and passes its points to
 * `showPoints`, which builds a label for each; `showSptRule` hands an address to the picture view.
 * Both views carry a `FitFrame`, which shrinks the surrounding frame to short content. `RuleFrame`
 * holds the layout, so that other popups can use it with their own parts.
 */
import {
  build,
  Component,
  having,
  Label,
  Layout,
  type Node,
  type Parts,
  ScrollView,
  Sprite,
  screen,
} from '#engine';
import { PopupFrame } from '../kit/frame.tsx';
import { Panel } from '../kit/panel.tsx';
import { text } from '../theme.ts';
import { FitFrame } from './fit-frame.ts';
import { pokerRules, type RulePage, rulePages } from './rule-pages.ts';
import { RulePicture } from './rule-picture.tsx';

const WIDTH = 760;
const LINE_HEIGHT = 36;
const GAP = 22;
/** The left margin of each rule, which holds its number. */
const MARGIN = 70;

/** Shows a feature's rules: a built-in page, or a picture from the server. */
export class RulePop extends Component {
  title!: Label;
  scroller!: ScrollView;
  points!: Node;
  spt_rule!: RulePicture;
  tips!: Label;
  /**
   * The section shown for "PokerRule" when `initPokerRuleView` was not called.
   */
  private pokerPart: keyof typeof pokerRules = 'exchange';

  initView(page: keyof typeof rulePages | 'PokerRule') {
    const { title, points }: RulePage = page === 'PokerRule' ? pokerRules[this.pokerPart] : rulePages[page];
    this.title.string = title;
    this.tips.node.active = page !== 'PayTurntableRule';
    this.showPoints(points);
  }

  showPoints(points: readonly string[]) {
    this.scroller.node.active = true;
    // Clears the previous points, so a second call replaces the page instead of extending it.
    this.points.destroyChildren();
    for (const [index, point] of points.entries()) this.createRuleItem(index + 1, point, this.points);
  }

  /** Selects one section of the poker room's rules. Call it before `initView`. */
  initPokerRuleView(part: keyof typeof pokerRules) {
    this.pokerPart = part;
  }

  /**
   * `done` runs only after the picture has loaded. Without an address, a notice appears and `done`
   * is not called.
   */
  showSptRule(address?: string, done?: () => void) {
    this.spt_rule.node.active = true;
    this.spt_rule.show(address, done);
  }

  scrollToTop() {
    this.spt_rule.scrollToTop();
  }

  /**
   * The text is 760 - 70 = 690 wide, so its left edge is 345 left of its centre. The number's
   * circle is centred at (70 - 760) / 2 - 36 = -381 and spans -403 to -359, which keeps it within
   * the margin and 14 clear of the words.
   */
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

interface RuleFrameProps {
  part: Pick<Parts<RulePop>, 'title' | 'scroller' | 'points' | 'spt_rule' | 'tips'>;
}

/** The layout shared by popups that have their own rules. It is as high as they are, up to a limit. */
export function RuleFrame({ part }: RuleFrameProps) {
  // The height of 440 is the upper limit for `FitFrame`. The frame adds 630 - 440 = 190 around it,
  // so content 200 high gives a frame of 390.
  const view = { width: WIDTH, height: 440, y: 4, active: false, also: having(FitFrame) };
  return (
    <PopupFrame title="规则说明" titleRef={part.title} width={880} height={630}>
      <Panel picture="well" width={810} top={68} bottom={80} />
      <ScrollView ref={part.scroller} {...view}>
        <Layout
          nodeRef={part.points}
          type="column"
          alignX="right"
          gapY={GAP}
          padding={{ top: 6, bottom: 10 }}
          width={WIDTH}
          grows
        />
      </ScrollView>
      <RulePicture ref={part.spt_rule} {...view} />
      <Label {...text.hint} ref={part.tips} string="注：如有疑问，请联系客服人员" bottom={42} />
    </PopupFrame>
  );
}

export default screen(RulePop, (_, part) => <RuleFrame part={part} />);
