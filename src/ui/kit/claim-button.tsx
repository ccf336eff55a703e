import { build, Component, type NodeProps } from '#engine';
import { type HttpLink, RequestLock } from '#framework';
import { type ButtonLook, PushButton } from './buttons.tsx';

export type ClaimState = 'locked' | 'ready' | 'claimed';
/** A button is pending from its press until its request has ended. */
type ShownState = ClaimState | 'pending';

/** Something that the player can claim once. */
export interface Claim<Reply> {
  state: ClaimState;
  /** Creates the request; the button sends it. */
  request: () => HttpLink<Reply>;
  /** Runs after a successful claim, unless the button has been destroyed by then. */
  onClaimed?: (reply: Reply) => void;
  /** Runs after a refusal, which the player has already been shown. The button is ready again. */
  onFailed?: (message: string, code?: number) => void;
  /** Keeps a locked button pressable, e.g. to open the screen where the award is earned. */
  onLocked?: () => void;
}

const TEXTS: Record<ShownState, string> = {
  locked: '未达成',
  ready: '领取',
  pending: '领取中',
  claimed: '已领取',
};
const LOOKS: Record<ShownState, ButtonLook> = {
  locked: 'plain',
  ready: 'main',
  pending: 'main',
  claimed: 'plain',
};

/**
 * The look of every claim button. Use it directly where the screen or a model sends the request, and `ClaimButton`
 * where the button can.
 *
 * ```tsx
 * <ClaimView ref={part.takeButton} state="ready" lock={pop.lock} onClaim={() => pop.onTake()} />
 * ```
 */
export class ClaimView extends Component {
  /** Replaces the default text of some states. */
  texts: Partial<Record<ShownState, string>> = {};
  /** The lock that the request holds. Buttons may share one: all wait for it, and the pressed one shows as pending. */
  lock = new RequestLock();
  /** Sends the request, holding `lock`. It may also decline to, or ask the player something first. */
  onClaim?: () => void;
  /** Keeps a locked button pressable, e.g. to open the screen where the award is earned. */
  onLocked?: () => void;
  protected readyLook = LOOKS.ready;
  private claimState: ClaimState = 'locked';
  /** Whether the request that holds the lock came from this button. */
  private ownsRequest = false;

  get state() {
    return this.claimState;
  }

  set state(state: ClaimState) {
    if (state === this.claimState) return;
    this.claimState = state;
    this.draw();
  }

  override onFilled() {
    this.node.width ||= 160;
    this.node.height ||= 68;
  }

  override onLoad() {
    this.draw();
  }

  override update() {
    if (this.ownsRequest && !this.lock.isHeld) this.setPending(false);
  }

  press() {
    if (this.state === 'locked') this.onLocked?.();
    if (this.state !== 'ready' || this.lock.isHeld) return;
    this.onClaim?.();
    if (this.lock.isHeld) this.setPending(true);
  }

  private setPending(isPending: boolean) {
    this.ownsRequest = isPending;
    this.draw();
  }

  protected draw() {
    if (!this.loaded) return;
    const { node } = this;
    const state = this.ownsRequest && this.state === 'ready' ? 'pending' : this.state;
    const isPressable = state === 'ready' || (state === 'locked' && this.onLocked);
    node.find('face')?.destroy();
    const face = (
      <PushButton
        name="face"
        text={this.texts[state] ?? TEXTS[state]}
        look={state === 'ready' ? this.readyLook : LOOKS[state]}
        disabled={!isPressable}
        width={node.width}
        height={node.height}
        click={() => this.press()}
      />
    );
    node.addChild(build(face), -1);
  }
}

/** The script of a `ClaimButton`: a `ClaimView` that sends the request itself, and is claimed once that succeeds. */
export class ClaimControl extends ClaimView {
  private claim?: object;

  /** Replaces the claim, e.g. in a reused list row. A request in flight still reports to its original claim. */
  setClaim<Reply>(claim: Claim<Reply>) {
    this.claim = claim;
    this.onLocked = claim.onLocked;
    this.onClaim = () =>
      claim
        .request()
        .for(this)
        .holding(this.lock)
        .request((reply) => {
          if (this.claim === claim) this.state = 'claimed';
          claim.onClaimed?.(reply);
        }, claim.onFailed);
    if (this.state === claim.state) this.draw();
    else this.state = claim.state;
  }
}

interface ClaimButtonProps<Reply> extends NodeProps {
  /** Without one the button is locked until `setClaim` is called. */
  claim?: Claim<Reply>;
  texts?: ClaimView['texts'];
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
      {...rest}
      ref={(it) => {
        if (claim) it.setClaim(claim);
        ref?.(it);
      }}
    />
  );
}
