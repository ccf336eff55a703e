import { type PropsOf, Sprite } from '#engine';

/** A nine-slice picture, for frames, plates and row backgrounds. */
export const Panel = (props: PropsOf<Sprite>) => <Sprite type="sliced" {...props} />;
