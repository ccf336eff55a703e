import { message } from '#src/framework/wire/message.ts';
import { propCount, propertyChange } from './records.ts';

/** New coins, diamonds or levels, and the props that a new player level brings. */
export const PropertyChangeMsg = message('PropertyChangeMsg', 9, {
  receive: { propertys: propertyChange, propInfos: propCount },
});

export const PropsChangeMsg = message('PropsChangeMsg', 11, { receive: { props: propCount } });

/** Makes the room store the player's coins, so that the shop can take them. */
export const RefreshUserCoinsMsg = message('RefreshUserCoinsMsg', 71, { receive: { code: 'byte' } });
