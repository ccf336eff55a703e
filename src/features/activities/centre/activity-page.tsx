import { bus, type Children, having, Label, type Node, type NodeProps, type Parts, Sprite } from '#engine';
import { gx } from '#framework';
import { ACTIVITY_PAGE, ActivityContent, EVENT_REFRESH_ACCOUNT, FRESH_ACTIVITY_RED } from '#platform';
import { colors, HelpButton, Panel, Sparkles, Sway, TurningRays, text } from '#ui';

const { width: WIDTH, height: HEIGHT } = ACTIVITY_PAGE;
/** The height of the banner above a list. */
const BANNER_HEIGHT = 122;

/** The place of a list below a banner. */
export const BELOW_BANNER = {
  width: WIDTH - 24,
  height: HEIGHT - BANNER_HEIGHT - 12,
  y: 6 - BANNER_HEIGHT / 2,
};

/** A page whose tree is a `PageFrame`. */
export abstract class ActivityPage extends ActivityContent {
  ground!: Node;
  title!: Label;
  /** The built-in banner. It is hidden once the server's banner has loaded. */
  drawnBanner!: Node;
  banner!: Sprite;
  ruleButton!: Node;
  /** Reloads a hidden page when it is shown. */
  private reload?: () => void;

  protected showHeading() {
    const { banner } = this;
    this.title.string = this.activityName;
    this.ruleButton.active = this.rulePicture !== '';
    banner.loadImage(this.bannerUrl, banner.node.parent!.width, banner.node.parent!.height, () => {
      this.drawnBanner.active = false;
    });
  }

  /** Runs `load` again after every claim and account refresh. A hidden page waits until it is shown. */
  protected reloadOnChanges(load = () => this.initUI()) {
    const reload = () => {
      if (this.isRunning) load();
      else this.reload = load;
    };
    this.listen(bus, FRESH_ACTIVITY_RED, reload);
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, reload);
  }

  override onEnable() {
    const { reload } = this;
    this.reload = undefined;
    reload?.();
  }
}

export interface PageFrameProps {
  page: ActivityPage;
  part: Pick<Parts<ActivityPage>, 'ground' | 'title' | 'drawnBanner' | 'banner' | 'ruleButton'>;
  color: number;
  /** The built-in banner's artwork, positioned from the centre of the banner's box. */
  art?: Children;
  bannerHeight?: number;
  /** Overrides the position and size of the activity's name, which is at the top left by default. */
  title?: NodeProps & { size?: number; fit?: number };
  children?: Children;
}

/** A page's coloured background, with the activity's name, the banner and the rule button. */
export function PageFrame({
  page,
  part,
  color,
  art,
  bannerHeight = BANNER_HEIGHT,
  title,
  children,
}: PageFrameProps) {
  const bannerY = (HEIGHT - bannerHeight) / 2;
  return (
    <node {...ACTIVITY_PAGE}>
      <Sprite nodeRef={part.ground} picture="activity-ground" color={color} {...ACTIVITY_PAGE} />
      <node width={WIDTH - 12} height={bannerHeight - 12} y={bannerY}>
        <Sprite ref={part.banner} />
      </node>
      <node nodeRef={part.drawnBanner}>
        <node y={bannerY}>{art}</node>
        <Label
          {...text.title}
          ref={part.title}
          size={42}
          color={colors.gold}
          outline={{ color: 0x5a1c00, width: 9 }}
          anchorX={0}
          x={28 - WIDTH / 2}
          y={HEIGHT / 2 - 42}
          fit={330}
          {...title}
        />
      </node>
      <Panel picture="activity-rim" {...ACTIVITY_PAGE} />
      {children}
      <HelpButton
        name="rule"
        nodeRef={part.ruleButton}
        active={false}
        click={() => page.onBtnRule()}
        x={WIDTH / 2 - 50}
        y={HEIGHT / 2 - 50}
      />
    </node>
  );
}

/** The line under the activity's name in a banner. */
export const Slogan = ({ string }: { string: string }) => (
  <Label {...text.count} string={string} anchorX={0} x={30 - WIDTH / 2} y={-32} fit={440} />
);

/** A dark background for texts on a page. */
export const Plate = (props: NodeProps) => <Panel picture="activity-plate" {...props} />;

/** A page's main picture, floating in front of turning rays. */
export const Hero = ({ size, children, ...place }: NodeProps & { size: number }) => (
  <node {...place}>
    <Sprite picture="halo" color={0xffe9a0} width={size * 1.5} height={size} opacity={200} />
    <TurningRays color={0xfff6c8} size={size} seconds={24} />
    <node also={having(Sway, { y: size / 40, turn: 2 })}>{children}</node>
    <Sparkles width={size * 1.2} height={size * 0.7} count={4} />
  </node>
);

export const Icon = ({ picture, size, ...place }: NodeProps & { picture: string; size: number }) => (
  <Sprite picture={picture} width={size} height={size} {...place} />
);
