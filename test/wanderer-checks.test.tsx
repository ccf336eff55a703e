/*
 * Puts an overlay or a misbehaving button into a running lobby or room, sends a `Wanderer` at it,
 * and expects the rejection that names the problem. Each button locks itself when pressed and then
 * makes a request, and nothing here unlocks it again.
 */
import { expect, test } from 'vitest';
import { Button, build, type Node, stage } from '#engine';
import { Linker, Popup } from '#framework';
import { ClaimView } from '#ui';
import { arriveInLobby, arriveInRoom } from './session.ts';
import { Wanderer } from './wanderer.ts';

// The walks pass when they find nothing. These tests plant faults, to show that they would be found.

test.each([
  { place: 'the lobby', arrive: () => arriveInLobby({ as: 'veteran' }) },
  { place: 'a room', arrive: () => arriveInRoom(1, { as: 'veteran' }) },
])('the wanderer notices an overlay that stays in $place', async ({ arrive }) => {
  const wanderer = new Wanderer(await arrive(), new Set());
  Popup.getScript().createShadow();
  await expect(wanderer.wander(30)).rejects.toThrow('An overlay stays');
});

// `block` runs inside the click, so the button works for the first tap and is stuck afterwards. A
// hidden or disabled button is reported as dead, a busy one as still locked.
test.each<{ fault: string; block: (button: Node) => void; report: string }>([
  { fault: 'hidden', block: (button) => (button.active = false), report: 'is dead' },
  { fault: 'disabled', block: (button) => (button.getComponent(Button)!.disabled = true), report: 'is dead' },
  {
    fault: 'busy',
    // `Object.assign` sets `isBusy` without TypeScript checking whether it may be written from
    // outside.
    block: (button) => Object.assign(button.getComponent(Button)!, { isBusy: true }),
    report: 'Still locked',
  },
])(
  'the wanderer notices a button that stays $fault after its request has failed',
  async ({ block, report }) => {
    const wanderer = new Wanderer(await arriveInLobby({ as: 'veteran' }), new Set());
    // The high `zOrder` puts the button above the lobby's own nodes, so that they don't cover it.
    const button = stage.scene!.addChild(build(<node width={100} height={100} zOrder={1000} />));
    button.addComponent(Button, {
      click() {
        block(button);
        Linker('GetArenaRoomInfo').request(() => {}, 'ignore');
      },
    });
    await expect(wanderer.tapAndRetry(button)).rejects.toThrow(report);
  },
);

test('the wanderer notices a claim button that stays locked after its request has failed', async () => {
  const wanderer = new Wanderer(await arriveInLobby({ as: 'veteran' }), new Set());
  const button = stage.scene!.addChild(build(<ClaimView state="ready" zOrder={1000} />));
  const view = button.getComponent(ClaimView)!;
  view.onClaim = () => {
    view.state = 'locked';
    Linker('GetArenaRoomInfo').request(undefined, 'ignore');
  };
  // The tap goes to the view's child `face`, not to its root. Unlike a busy `Button`, a view left
  // in the state `locked` is reported as dead.
  await expect(wanderer.tapAndRetry(button.find('face')!)).rejects.toThrow('is dead');
});
