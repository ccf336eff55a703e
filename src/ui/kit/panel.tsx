import { type PropsOf, Sprite } from '#engine';

/** A picture that keeps its borders at any size: frames, wells, plates, rows. */
export const Panel = (props: PropsOf<Sprite>) => <Sprite type="sliced" {...props} />;
