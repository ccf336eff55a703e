import { Refusal } from './refusal.ts';

/** Whether a value from a request is a whole number from 1 to `most`. */
export const isCount = (value: unknown, most = Number.POSITIVE_INFINITY): value is number =>
  typeof value === 'number' && Number.isInteger(value) && value >= 1 && value <= most;

/** Returns a phone number from a request, or refuses. */
export function readPhone(value: unknown): string {
  if (typeof value !== 'string' || !/^1\d{10}$/.test(value)) throw new Refusal('请输入正确的手机号');
  return value;
}
