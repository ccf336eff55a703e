/*
 * Loads the fish scripts by a dynamic import for GameScene.
 */
import type { Feature } from '#framework';

export default { scenes: { GameScene: () => import('./scripts.ts') } } satisfies Feature;
