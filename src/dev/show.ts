import { Component, filesLoading, type Node, stage, world } from '#engine';
import { getUrlParams, gx, Popup, Prefaber, type SceneName, type ScreenName, Transfer } from '#framework';
import { showStage, useBrowserWorld } from '#src/engine/browser.ts';
import { addSounds } from '#src/ui/sounds/studio.ts';
import { loadFonts } from '#ui';
import { prepareGame } from '../prepare.ts';
import { fetchToken, logIn } from './account.ts';
import { exposeGame } from './handle.ts';
import { lookLike } from './hosts.ts';
import { samples } from './samples.ts';
import { backdrop, sheets } from './sheets.tsx';
import { goToRoom, skipGreetings, skipRoomGuides, skipTutorial } from './shortcuts.ts';

declare global {
  interface Window {
    /** Whether all requested files have loaded, so that a screenshot can be taken. */
    isComplete: () => boolean;
  }
}

export async function startEngine({ runsFrames = true } = {}) {
  useBrowserWorld();
  addSounds();
  await Promise.all([prepareGame(), loadFonts()]);
  const renderer = await showStage(document.body, { runsFrames });
  exposeGame();
  const { host, quiet } = getUrlParams();
  if (host) lookLike(host);
  if (quiet !== undefined) {
    skipGreetings();
    skipRoomGuides();
    skipTutorial();
  }
  return renderer;
}

export const isComplete = () => filesLoading() === 0;

function whenInLobby(callback: () => void) {
  if (stage.scene?.find('HomeLayer')) callback();
  else world.after(100, () => whenInLobby(callback));
}

/** Starts the real game as a "new" player or a "veteran": in the lobby, or in the room of `&room=8`. */
export async function playAs(as: string) {
  if (!['new', 'veteran', 'extreme'].includes(as)) {
    throw new Error(`"play" is "new", "veteran" or "extreme", not "${as}".`);
  }
  await startEngine();
  stage.showScene(backdrop());
  const { room } = getUrlParams();
  if (room) {
    skipGreetings();
    skipTutorial();
    whenInLobby(() => goToRoom(Number(room)));
  }
  gx.GameManager.onGetToken(await fetchToken(as));
  const hasArrived = () => (room ? gx.CannonManager?.own?.data : stage.scene?.name.endsWith('Scene'));
  window.isComplete = () => Boolean(hasArrived()) && !Transfer.transfer && isComplete();
}

/** Fills the page with one sheet, or with one screen and its sample data. */
export async function showAlone(name: string) {
  await startEngine();
  const sheet = sheets[name];
  stage.showScene(sheet ? sheet() : backdrop());
  if (!sheet) {
    // A visitor's cannon is too low for the duel.
    const { as = name === 'AbyssDuelScene' ? 'veteran' : undefined } = getUrlParams();
    if (name !== 'LoginScene') await logIn(as);
    openWithSample(name as ScreenName);
  }
  window.isComplete = isComplete;
}

/** Opens a popup, a scene or any other screen with its sample data. The returned getter gives its root once it is open. */
export function openWithSample(name: ScreenName): () => Node | undefined {
  if (name.endsWith('Scene')) {
    openScene(name as SceneName);
    return () => (stage.scene?.name === name && !Transfer.transfer ? stage.scene : undefined);
  }
  let root: Node | undefined;
  const fill = (shown: Component | Node) => {
    root = shown instanceof Component ? shown.node : shown;
    samples[name]?.(shown);
  };
  if (name.endsWith('Pop')) Popup(name).show(fill);
  else Prefaber(name).attachTo(stage.scene!).load(fill);
  return () => root;
}

/** The scenes with a socket need their server's address first. */
function openScene(name: SceneName) {
  const scenes = gx.SceneManager;
  if (name === 'AbyssDuelScene') scenes.enterAbyssDuelRoom();
  else if (name === 'GameScene') goToRoom(gx.account.roomConfig.defaultRoomId);
  else if (name === 'GuideScene') scenes.loadWSUrl(() => scenes.loadScene(name));
  else scenes.loadScene(name);
}
