/*
 * Shows the player's cannon level, the jewels held towards the next locked one, and a paged list
 * of levels with their rewards. `init` paints everything from `gx.account` and may run twice: at
 * load with whatever config is there, and again once a missing config has arrived. The list
 * fetches its pages through `loadPage`, where each request depends on the rows already listed.
 * Both buttons close the pop-up, one of them after opening the shop.
 */
import {
  Component,
  Digits,
  Label,
  Layout,
  type Node,
  type ProgressBar,
  type PropsOf,
  Sprite,
  screen,
} from '#engine';
import { closePopup, gx, Linker } from '#framework';
import {
  CannonSkinsAssets,
  fromReply,
  keepLoading,
  Meter,
  PagedList,
  type PagedListView,
  Panel,
  PopupFrame,
  PushButton,
  TurningRays,
  text,
} from '#ui';
import type { GrowUpRow } from '../endpoints.ts';
import { GrowUpRowView } from './grow-up-item.tsx';

const PAGE_ROWS = 5;

/** The path of cannon levels: the progress towards the next one, and the reward of each. */
export class CannonGrowUpPop extends Component {
  list!: PagedListView<GrowUpRow>;
  cannon!: Sprite;
  currentLevel!: Digits;
  nextLevel!: Digits;
  progressText!: Label;
  progressBar!: ProgressBar;
  nextStep!: Node;
  unlockButton!: Node;

  override onLoad() {
    const { cannonConfig } = gx.account;
    this.init();
    // With the config at hand the first `init` was final. Otherwise it painted an unloaded state,
    // which the second `init` replaces when the refresh has ended.
    if (cannonConfig.data.length) return;
    keepLoading(
      this,
      (...ends) => cannonConfig.refreshData(...ends),
      () => this.init(),
    );
  }

  init() {
    const { cannonConfig, cannonLevel, jewels } = gx.account;
    const next = cannonConfig.getNextLockConfig();
    // A missing `next` can mean the top level or a config that hasn't arrived. This flag tells
    // them apart, so that "all unlocked" isn't claimed too early.
    const isLoaded = cannonConfig.data.length > 0;
    this.cannon.loadPropImage(CannonSkinsAssets.getCannonSkin(0, next?.grade ?? cannonLevel), 190, 190);
    this.currentLevel.string = cannonLevel;
    this.nextLevel.string = next?.grade ?? cannonLevel;
    this.nextStep.active = this.unlockButton.active = next !== undefined;
    if (next) this.progressText.string = `${jewels}/${next.diamond}`;
    else this.progressText.string = isLoaded ? '已全部解锁' : '';
    // With 30 jewels and a price of 120 the bar stands at 0.25. Without a next level, or with a
    // price of 0, nothing is divided: the bar is full if the config has loaded and empty if not.
    this.progressBar.progress = next?.diamond ? jewels / next.diamond : Number(isLoaded);
    this.list.redraw();
  }

  /** A page continues after the last level of the one before. */
  loadPage(page: number) {
    // Page 1 asks with 0; if the listed rows end at grade 50, the following page asks with 50.
    // Each reply is sorted by grade because the last entry has to be the highest one, or the next
    // request would start from the wrong level.
    const last = page > 1 ? this.list.entries.at(-1) : undefined;
    return fromReply(Linker('CannonGrowUp', { battery: last?.grade ?? 0 }), (rows) =>
      [...rows].sort((a, b) => a.grade - b.grade),
    );
  }

  onContinueClick() {
    closePopup(this);
  }

  onUnlockClick() {
    gx.PopupManager.showShopPop('diamond');
    closePopup(this);
  }
}

/**
 * Everything except `caption` and `x` goes on to `Digits`, including `ref`, so the screen's refs
 * point at the digits whose `string` is set in `init`.
 */
const Level = ({ caption, x, ...digits }: PropsOf<Digits> & { caption: string }) => (
  <node x={x} width={124}>
    <Label {...text.body} size={20} string={caption} y={36} />
    <Digits {...digits} size={42} fit={124} />
  </node>
);

export default screen(CannonGrowUpPop, (pop, part) => (
  <PopupFrame title="炮台成长" width={1060} height={640}>
    <node x={-300}>
      <Panel picture="card-epic" width={384} height={440} y={42} />
      <TurningRays size={250} seconds={16} y={128} />
      <Sprite ref={part.cannon} y={132} />
      <Layout grows y={-42}>
        <Level caption="当前炮倍" ref={part.currentLevel} font="white" />
        <node ref={part.nextStep} width={192}>
          <Sprite picture="arrow" width={40} height={48} x={-62} y={2} />
          <Level caption="下一炮倍" ref={part.nextLevel} font="gold" x={34} />
        </node>
      </Layout>
      <Meter ref={part.progressBar} look="gold" width={290} height={36} x={14} y={-116}>
        <Label {...text.count} ref={part.progressText} fit={230} />
        <Sprite picture="jewel" width={54} height={54} x={-148} />
      </Meter>
      <Layout grows gapX={6} y={-234}>
        <PushButton text="捕鱼赚钻石" look="plain" width={220} click={() => pop.onContinueClick()} />
        <PushButton nodeRef={part.unlockButton} text="解锁" width={160} click={() => pop.onUnlockClick()} />
      </Layout>
    </node>
    <Panel picture="well" width={588} height={540} x={198} y={-10} />
    <PagedList<GrowUpRow>
      ref={part.list}
      load={(page) => pop.loadPage(page)}
      pageSize={PAGE_ROWS}
      row={(row) => <GrowUpRowView ref={(it) => it.init(row)} />}
      rowHeight={108}
      gap={8}
      width={572}
      height={524}
      x={198}
      y={-10}
    />
  </PopupFrame>
));
