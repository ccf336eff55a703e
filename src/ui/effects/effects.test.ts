/*
 * Checks the registry's lookups. Water is number 15 of 0 to 19, so finding nothing at 20 proves
 * that the duplicate wasn't appended.
 */
import { expect, test, vi } from 'vitest';
import { CustomMaterial } from './index.ts';

test('effects are found by name and number, and a duplicate name is ignored', () => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  const water = CustomMaterial.getShaderByIndex(15);
  CustomMaterial.addShader({ name: 'Water', params: [], frag: '' });
  expect(CustomMaterial.getShader('Water')).toBe(water);
  expect(CustomMaterial.getShaderByIndex(20)).toBeUndefined();
  expect(log).toHaveBeenCalledOnce();
});
