/*
 * Gives the developer samples a drawer menu that is already opened.
 */
import type { Samples } from '#src/dev/samples.ts';

export default { DrawerMenu: (menu) => menu.showMenu() } satisfies Samples;
