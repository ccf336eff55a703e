import { type Screen, screen } from '#engine';
import { Avatar } from '../kit/cells.tsx';
import type { UserHead } from './user-head.ts';

/** A head to be put under any node. Its script comes with the picture. */
export default screen('UserHead', () => <Avatar />) as Screen<UserHead>;
