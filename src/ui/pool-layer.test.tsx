/*
 * Checks the pool with numbered nodes, whose names tell a reused object from a new one, and then
 * the loading of screens as object types. `NetLayer` makes its own nets and leaves other types to
 * the base class, so both tests can use it.
 */
import { expect, test } from 'vitest';
import { Node, type Screen, screen, stage } from '#engine';
import { screens } from '#framework';
import { play } from '../../test/play.ts';
import { testScreen } from '../../test/screen-names.ts';
import { PoolLayer } from './pool-layer.ts';

class NetLayer extends PoolLayer {
  readonly parked: string[] = [];
  private made = 0;

  override createObject(type: string) {
    return type === 'net' ? this.node.addChild(new Node(`net ${++this.made}`)) : super.createObject(type);
  }

  /**
   * Logs each call, including one for an object that is already in the pool.
   */
  override resetObject(net: Node) {
    this.parked.push(net.name);
  }
}

const newLayer = () => stage.root.addChild(new Node('layer')).addComponent(NetLayer);

test('pooled objects are reused in FIFO order, and each only once', () => {
  const layer = newLayer();
  const nets = [layer.produce('net'), layer.produce('net'), layer.produce('net')] as [Node, Node, Node];
  layer.reclaim(nets[1], 'net');
  layer.reclaim(nets[0], 'net');
  layer.reclaim(nets[0], 'net');
  // The hook runs before the check for duplicates, so net 1 is logged twice but pooled once. The
  // third `produce` therefore finds the pool empty and makes net 4.
  expect(layer.parked).toEqual(['net 2', 'net 1', 'net 1']);
  const names = () => layer.produce('net')?.name;
  expect([names(), names(), names()]).toEqual(['net 2', 'net 1', 'net 4']);
  // Round 0 destroys only net 1, and round 1 destroys net 2. Net 3 is in use throughout and
  // survives both.
  for (const round of [0, 1]) {
    layer.reclaim(nets[round] as Node, 'net');
    layer.clearPool();
    expect(nets.map(({ isValid }) => isValid)).toEqual([false, round === 0, true]);
    layer.produce('net');
  }
  layer.clearPool();
  layer.reclaim(nets[2], 'net');
  expect(layer.produce('net')).toBe(nets[2]);
});

test('objects are created from screens once all of them have loaded', async () => {
  const game = await play();
  const layer = newLayer();
  const wheel = screen('Wheel', () => <node />) as Screen;
  screens.setFiles({ Wheel: async () => ({ default: wheel }) });
  const log: string[] = [];
  const prepare = (...names: string[]) =>
    layer.preparePrefabs(
      names.map(testScreen),
      () => log.push('ready'),
      () => log.push('failed'),
    );
  // Wheel loads, but because the other name fails, no factory is registered and `produce` returns
  // `undefined`.
  prepare('Wheel', 'Nothing');
  await game.step();
  expect([log, layer.produce('Wheel')]).toEqual([['failed'], undefined]);
  prepare('Wheel');
  await game.step();
  expect([log, layer.produce('Wheel')?.name]).toEqual([['failed', 'ready'], 'Wheel']);
  // With no names there is nothing to wait for, so `ready` is called immediately, without a step.
  prepare();
  expect(log).toEqual(['failed', 'ready', 'ready']);
});
