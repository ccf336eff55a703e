import { type Button, Component, Label, ScrollView, screen } from '#engine';
import { colors, Panel, PopupFrame, PushButton, text } from '#ui';
import { editionTitle } from '../host/edition.ts';
import { privacyPages } from './privacy-pages.ts';

const TEXT_WIDTH = 700;

/** The privacy policy, page by page. */
export class UserPrivacyPop extends Component {
  readonly outsideClose = false;
  title!: Label;
  content!: Label;
  pageNumber!: Label;
  lastButton!: Button;
  nextButton!: Button;
  private page = 0;
  private readonly texts = privacyPages(editionTitle());

  override onLoad() {
    this.updateView();
  }

  onLastPage() {
    this.page--;
    this.updateView();
  }

  onNextPage() {
    this.page++;
    this.updateView();
  }

  updateView() {
    const { page, texts } = this;
    const { title, content } = texts[page]!;
    this.title.string = title;
    this.content.string = content;
    this.pageNumber.string = `${page + 1}/${texts.length}`;
    this.lastButton.disabled = page === 0;
    this.nextButton.disabled = page === texts.length - 1;
  }
}

export default screen(UserPrivacyPop, (pop, part) => (
  <PopupFrame title="隐私政策" width={860} height={640}>
    <Panel picture="paper" width={780} height={410} y={28} />
    <Label {...text.paper} ref={part.title} size={30} y={196} />
    <ScrollView width={TEXT_WIDTH} height={324} y={8}>
      <Label
        {...text.paper}
        ref={part.content}
        bold={false}
        color={colors.ink}
        wrap={TEXT_WIDTH}
        lineHeight={38}
        align="left"
      />
    </ScrollView>
    <PushButton
      ref={part.lastButton}
      text="上一页"
      look="plain"
      x={-230}
      y={-236}
      click={() => pop.onLastPage()}
    />
    <Label {...text.heading} ref={part.pageNumber} y={-232} />
    <PushButton
      ref={part.nextButton}
      text="下一页"
      look="plain"
      x={230}
      y={-236}
      click={() => pop.onNextPage()}
    />
  </PopupFrame>
));
