import { world } from '#engine';

const KEY = 'DEVICE_ID';
/** It is sent as a request header. The browser refuses one with other characters, and with it the whole request. */
const VALID = /^[\w-]{1,64}$/;

/** The id of this installation, for hosts that provide none. It is generated at the first start and stored. */
export function deviceId(): string {
  const known = world.storage.getItem(KEY);
  if (known && VALID.test(known)) return known;
  const digit = () => Math.floor(world.random() * 16).toString(16);
  const made = '########-####-4###-8###-############'.replaceAll('#', digit);
  world.storage.setItem(KEY, made);
  return made;
}
