/*
 * Has three scenes import the manager's module only when they need it.
 */
import type { Feature } from '#framework';

const manager = () => import('./red-packet-manager.ts');

export default {
  scenes: { HomeScene: manager, GameScene: manager, AbyssDuelScene: manager },
} satisfies Feature;
