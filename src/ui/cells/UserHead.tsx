import { type Screen, screen } from '#engine';
import { Avatar } from '../kit/cells.tsx';
import type { UserHead } from './user-head.ts';

/** An avatar as a screen, to add to any node. `Avatar` provides its script. */
export default screen('UserHead', () => <Avatar />) as Screen<UserHead>;
