import { build, Component, type NodeProps } from '#engine';
import type { HttpLink } from '#framework';
import { type ButtonLook, PushButton } from './buttons.tsx';

type ClaimState = 'locked' | 'ready' | 'pending' | 'claimed';

/** Something that the player can claim once. */
export interface Claim<Reply> {
  /** "pending" can't be set: the button is pending exactly while its request is in flight. */
  state: Exclude<ClaimState, 'pending'>;
  /** Creates the request; the button sends it. */
  request: () => HttpLink<Reply>;
  /** Runs after a successful claim, unless the button has been destroyed by then. */
  onClaimed?: (reply: Reply) => void;
  /** Runs after a refusal, which the player has already been shown. The button is ready again. */
  onFailed?: (message: string, code?: number) => void;
  /** Keeps a locked button pressable, e.g. to open the screen where the award is earned. */
  onLocked?: () => void;
}

const TEXTS: Record<ClaimState, string> = {
  locked: '未达成',
  ready: '领取',
  pending: '领取中',
  claimed: '已领取',
};
const LOOKS: Record<ClaimState, ButtonLook> = {
  locked: 'plain',
  ready: 'main',
  pending: 'main',
  claimed: 'plain',
};

/** The behaviour of a `ClaimButton`: at most one request at a time, and ready again however that request fails. */
export class ClaimControl extends Component {
  texts: Partial<Record<ClaimState, string>> = {};
  // biome-ignore lint/suspicious/noExplicitAny: `setClaim` checks that the request and its callback agree.
  private claim?: Claim<any>;
  private isPending = false;

  get state(): ClaimState {
    return this.isPending ? 'pending' : (this.claim?.state ?? 'locked');
  }

  /** Replaces the claim, e.g. in a reused list row. A request in flight still reports to its original claim. */
  setClaim<Reply>(claim: Claim<Reply>) {
    this.claim = { ...claim };
    if (this.loaded) this.draw();
  }

  override onLoad() {
    this.draw();
  }

  press() {
    const { claim, state } = this;
    if (state === 'locked') claim?.onLocked?.();
    if (!claim || state !== 'ready') return;
    const link = claim.request();
    this.setPending(true);
    link
      .for(this)
      .finally(() => this.isValid && this.setPending(false))
      .request((reply) => {
        claim.state = 'claimed';
        claim.onClaimed?.(reply);
      }, claim.onFailed);
  }

  private setPending(isPending: boolean) {
    this.isPending = isPending;
    this.draw();
  }

  private draw() {
    const { node, state } = this;
    const isPressable = state === 'ready' || (state === 'locked' && this.claim?.onLocked);
    node.find('face')?.destroy();
    const face = (
      <PushButton
        name="face"
        text={this.texts[state] ?? TEXTS[state]}
        look={LOOKS[state]}
        disabled={!isPressable}
        width={node.width}
        height={node.height}
        click={() => this.press()}
      />
    );
    node.addChild(build(face), -1);
  }
}

interface ClaimButtonProps<Reply> extends NodeProps {
  /** Without one the button is locked until `setClaim` is called. */
  claim?: Claim<Reply>;
  /** Replaces the default text of some states. */
  texts?: ClaimControl['texts'];
  ref?: (it: ClaimControl) => void;
}

/**
 * A button that claims an award: locked, ready, pending or claimed.
 *
 * ```tsx
 * <ClaimButton
 *   claim={{
 *     state: 'ready',
 *     request: () => Linker('GetDailyChargeAward', { type: 1 }),
 *     onClaimed: (reply) => gx.PopupManager?.showAwardTipsByData(reply),
 *   }}
 * />
 * ```
 */
export function ClaimButton<Reply>({ claim, ref, ...rest }: ClaimButtonProps<Reply>) {
  return (
    <ClaimControl
      name="ClaimButton"
      width={160}
      height={68}
      {...rest}
      ref={(it) => {
        if (claim) it.setClaim(claim);
        ref?.(it);
      }}
    />
  );
}
