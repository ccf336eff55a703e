import { accounts } from './accounts.ts';
import { cannons } from './cannons.ts';
import { chargeAwards } from './charge-awards.ts';
import { collections } from './collections.ts';
import { configuration } from './configuration.ts';
import { entrances } from './entrances.ts';
import type { Feature } from './feature.ts';
import type { GameServer } from './game-server.ts';
import { payment } from './payment.ts';
import { reliefFund } from './relief.ts';
import { fishing } from './room/index.ts';
import { signIn } from './sign-in.ts';
import { startUp } from './start-up.ts';
import { status } from './status.ts';
import { taskLists } from './tasks.ts';

/** All that the servers do. */
export const features: ((server: GameServer) => Feature)[] = [
  startUp,
  accounts,
  status,
  configuration,
  cannons,
  entrances,
  fishing,
  payment,
  chargeAwards,
  reliefFund,
  signIn,
  taskLists,
  collections,
];
