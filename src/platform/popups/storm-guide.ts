import { type Component, type Node, stage } from '#engine';
import { gx, newBuryingPoint, Popup, Prefaber, type ScriptOf } from '#framework';
import { GuideShadow } from '#ui';
import { isOn } from '../account/switch-config.ts';

/** Preference key: the player's step in the warhead storm guide. */
const STEP_KEY = 'WARHEAD_STORM_GUIDE_STEP';
const STEPS = {
  /** The player left the exchange shop without the guide's warhead. */
  declined: '0',
  /** The player has the warhead and has not been invited yet. */
  due: '1',
  invited: '2',
  ended: 'END',
};
/** Preference key: whether the player was new or old at their first login after the warhead storm was introduced. */
const PLAYER_TYPE_KEY = 'WARHEAD_STORM_USER_TYPE';

const WEAK_HINT = 'GuideHandTapBlue';

/** What the guide points at in the lobby's main layer. */
interface MainLayer extends Component {
  modelSelect: { modelFight: Node; openArenaLayer(done: (arena: ScriptOf<'ArenaLayer'>) => void): void };
}

const findModes = () => stage.scene?.find('HomeLayer')?.getScript<MainLayer>()?.modelSelect;

export const setStormGuideStep = (step: keyof typeof STEPS) => gx.GameManager.setItem(STEP_KEY, STEPS[step]);

export const isStormPlayer = (type: 'NEW' | 'OLD') => gx.GameManager.getItem(PLAYER_TYPE_KEY) === type;

/** Records whether the storm treats this player as new. Only the first call for a player counts. */
export function settleStormPlayerType(isNew: boolean) {
  const { GameManager: game } = gx;
  if (!game.getItem(PLAYER_TYPE_KEY)) game.setItem(PLAYER_TYPE_KEY, isNew ? 'NEW' : 'OLD');
}

/** Whether the guide for new players is switched on, and this player is new and at the given step. */
export const isNewPlayerAtStormStep = (step: keyof typeof STEPS) =>
  isOn('warheadStormGuideNew') && isStormPlayer('NEW') && gx.GameManager.getItem(STEP_KEY) === STEPS[step];

/** Whether a player who registered before the storm hasn't been shown it yet. */
export const isStormNewToOldUser = () =>
  isOn('warheadStormGuideOld') && isStormPlayer('OLD') && gx.GameManager.getItem(STEP_KEY) !== STEPS.ended;

/** Continues the warhead storm guide for new players who accepted it, and returns whether it did. */
export function checkContinueNewerWarheadStormGuide(): boolean {
  if (isNewPlayerAtStormStep('invited')) {
    showWarheadStormGuide();
    return true;
  }
  if (gx.PopupManager.showStormWeakGuide) showWarheadStormWeakGuide();
  return false;
}

/** Leads the player from the lobby through the arena into the warhead storm. */
export function showWarheadStormGuide() {
  const modes = findModes();
  if (!modes) return;
  const pointAtCard = (card: Node) => GuideShadow(card).setForce(true).setCbk(openStorm).show();
  GuideShadow(modes.modelFight)
    .setForce(true)
    .setCbk(() =>
      modes.openArenaLayer((arena) => {
        if (arena.stormBtn) pointAtCard(arena.stormBtn);
        else arena.setStormCbk(pointAtCard);
      }),
    )
    .show();
}

function openStorm() {
  Popup('WarheadStormPop').show((pop) => pop.init(true));
  setStormGuideStep('ended');
  newBuryingPoint('A_VELQUIN0116000201');
}

/** Shows a hand that points at the arena's button for as long as that exists. */
export function showWarheadStormWeakGuide() {
  const button = findModes()?.modelFight;
  if (button && !button.find(WEAK_HINT)) Prefaber(WEAK_HINT).attachTo(button).load();
}
