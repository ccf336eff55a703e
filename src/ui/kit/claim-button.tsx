import { build, Component, type NodeProps } from '#engine';
import { type HttpLink, RequestLock } from '#framework';
import { type ButtonLook, PushButton } from './buttons.tsx';

export type ClaimState = 'locked' | 'ready' | 'claimed';
/** A button is pending from its press until its request has ended. */
type ShownState = ClaimState | 'pending';

/** Something that the player can claim once. */
export interface Claim<Reply> {
  state: ClaimState;
  /** Creates the request; the button sends it. Claims with the same endpoint and body are the same claim. */
  request: () => HttpLink<Reply, never>;
  /** Runs after a successful claim, even if the button has gone by then: draw only what is still valid. */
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
  /** Whether the request that holds the lock is shown here. */
  protected showsPending = false;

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
    if (this.showsPending && !this.lock.isHeld) this.showPending(false);
  }

  press() {
    if (this.state === 'locked') this.onLocked?.();
    if (this.state !== 'ready' || this.lock.isHeld) return;
    this.onClaim?.();
    if (this.lock.isHeld) this.showPending(true);
  }

  private showPending(shows: boolean) {
    this.showsPending = shows;
    this.draw();
  }

  protected draw() {
    if (!this.loaded) return;
    const { node } = this;
    const state = this.showsPending && this.state === 'ready' ? 'pending' : this.state;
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

class ClaimLock extends RequestLock {
  isClaimed = false;
}

/** The lock of each claim's latest request. A button that is rebuilt meanwhile, as in a reloaded list, finds it here. */
export const claimLocks = new Map<string, ClaimLock>();

/** The script of a `ClaimButton`: a `ClaimView` that sends the request itself, and is claimed once that succeeds. */
export class ClaimControl extends ClaimView {
  override lock = new ClaimLock();

  /** Replaces the claim, e.g. in a reused list row. A request in flight still reports to its original claim. */
  setClaim<Reply>(claim: Claim<Reply>) {
    const { id } = claim.request();
    const latest = claimLocks.get(id);
    const lock = latest?.isHeld ? latest : new ClaimLock();
    this.lock = lock;
    this.onLocked = claim.onLocked;
    this.onClaim = () => {
      claimLocks.set(id, lock);
      claim
        .request()
        .holding(lock)
        .request((reply) => {
          lock.isClaimed = true;
          claim.onClaimed?.(reply);
        }, claim.onFailed);
    };
    this.showsPending = lock.isHeld;
    if (this.state === claim.state) this.draw();
    else this.state = claim.state;
  }

  override update() {
    if (this.lock.isClaimed) this.state = 'claimed';
    super.update();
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
 *     onClaimed: (reply) => gx.PopupManager.showAwardTipsByData(reply),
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
