import type { Feature } from './feature.ts';
import type { GameServer } from './game-server.ts';
import { startUp } from './start-up.ts';

/** All that the servers do. */
export const features: ((server: GameServer) => Feature)[] = [startUp];
