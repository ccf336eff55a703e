/** Whether a value from a request is a whole number from 1 to `most`. */
export const isCount = (value: unknown, most = Number.POSITIVE_INFINITY): value is number =>
  typeof value === 'number' && Number.isInteger(value) && value >= 1 && value <= most;
