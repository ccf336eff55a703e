import { type Component, type Node, stage } from '#engine';
import { gx, newBuryingPoint, Popup, Prefaber, type ScriptOf } from '#framework';
import { GuideShadow } from '#ui';

/** Preference key: the player's step in the warhead storm guide. */
const STEP_KEY = 'WARHEAD_STORM_GUIDE_STEP';
const INVITED = '2';
const ENDED = 'END';

const WEAK_HINT = 'GuideHandTapBlue';

/** What the guide points at in the lobby's main layer. */
interface MainLayer extends Component {
  modelSelect: { modelFight: Node; openArenaLayer(done: (arena: ScriptOf<'ArenaLayer'>) => void): void };
}

const findModes = () => stage.scene?.find('HomeLayer')?.getScript<MainLayer>()?.modelSelect;

export const endStormGuide = () => gx.GameManager?.setItem(STEP_KEY, ENDED);

/** Whether a player who registered before the storm hasn't been shown it yet. */
export const isStormNewToOldUser = () =>
  gx.AccountManager!.switchConfig.findStateByName('warheadStormGuideOld') &&
  gx.GameManager?.getItem('WARHEAD_STORM_USER_TYPE') === 'OLD' &&
  gx.GameManager.getItem(STEP_KEY) !== ENDED;

/** Continues the warhead storm guide for new players who accepted it, and returns whether it did. */
export function checkContinueNewerWarheadStormGuide(): boolean {
  const { AccountManager: account, GameManager: game, PopupManager: popups } = gx;
  if (
    account?.switchConfig.findStateByName('warheadStormGuideNew') &&
    game?.getItem('WARHEAD_STORM_USER_TYPE') === 'NEW' &&
    game.getItem(STEP_KEY) === INVITED
  ) {
    showWarheadStormGuide();
    return true;
  }
  if (popups?.showStormWeakGuide) showWarheadStormWeakGuide();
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
  endStormGuide();
  newBuryingPoint('A_VELQUIN0116000201');
}

/** Shows a hand that points at the arena's button for as long as that exists. */
export function showWarheadStormWeakGuide() {
  const button = findModes()?.modelFight;
  if (button && !button.find(WEAK_HINT)) Prefaber(WEAK_HINT).attachTo(button).load();
}
