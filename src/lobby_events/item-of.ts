import { gx } from '#framework';

/** An item's record: its name, icon and type. */
export const itemOf = (propId: number) => gx.AccountManager!.propsConfig.getPropById(propId);
