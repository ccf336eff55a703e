import { LIST_WIDTH } from '../task-list.tsx';

/** The areas of the task popup. Each page fills the header and the side; both share the list. */
export const HEADER = { x: 120, y: 194, width: LIST_WIDTH, height: 136 };
export const LIST = { x: 120, y: -84, height: 408 };
export const SIDE = { x: -432, y: -84, width: 230, height: 408 };
