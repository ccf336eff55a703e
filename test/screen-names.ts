/** Lets a test open a screen that it has registered itself with `screens.setFiles`, or one that does not exist. */
// biome-ignore lint/suspicious/noExplicitAny: such a name is not among the game's screens.
export const testScreen = (name: string): any => name;
