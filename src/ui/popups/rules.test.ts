/*
 * Checks the rule popups with textures made in memory, by replacing `pictures.read`, so that the
 * size of a picture or a failed load can be chosen per test. The picture tests compare the view,
 * its content and the frame after loading; the page test reads the first rule of several built-in
 * texts. The last test covers copying the number in the customer service popup.
 */
import { Texture, TextureSource } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { pictures } from '#engine';
import { CCGlobal, Popup } from '#framework';
import { play } from '../../../test/play.ts';
import type { RulePop as Rules } from './RulePop.tsx';

let game: Awaited<ReturnType<typeof play>>;
beforeEach(async () => {
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  game = await play();
});

test('a tall picture of rules is as wide as the page, and can be scrolled to its end', async () => {
  pictures.read = async () =>
    new Texture({ source: new TextureSource({ width: 1000, height: 3000, resolution: 1 }) });
  const shown = vi.fn();
  Popup('RulePop').show((pop) => pop.showSptRule('activity/rule.png', shown));
  const pop = await game.until(() => game.find('RulePop'));
  await game.step(0.5);
  const view = pop.getScript<Rules>()!.spt_rule;
  const { width, height } = view.content;
  // A picture of 1000 by 3000 becomes 760 by 2280 in a view 760 wide. The view stays at its
  // maximum of 440, so it scrolls by 2280 - 440 = 1840.
  expect([height / width, width, view.maxOffset.y]).toEqual([3, view.node.width, height - view.node.height]);
  expect(shown).toHaveBeenCalledTimes(1);
});

test('the frame shrinks around a short picture, and its close button follows', async () => {
  pictures.read = async () =>
    new Texture({ source: new TextureSource({ width: 760, height: 200, resolution: 1 }) });
  Popup('RulePop').show((pop) => pop.showSptRule('activity/short.png'));
  const pop = await game.until(() => game.find('RulePop'));
  await game.step(0.5);
  const view = pop.getScript<Rules>()!.spt_rule;
  // Equal boxes mean that the view has shrunk to the picture and nothing is left to scroll.
  expect(view.content.worldBox).toEqual(view.node.worldBox);
  // 200 for the picture and 190 around it make 390, down from 630.
  expect(pop.height).toBeLessThan(400);
  // The button has to move with the frame's edge; at its old place it would lie outside the
  // smaller frame.
  expect(pop.contains(pop.find('close')!.toWorld())).toBe(true);
});

test('a rules picture that fails to load is replaced by a message', async () => {
  pictures.read = () => Promise.reject(new Error('offline'));
  Popup('WideRulePop').show((pop) => pop.init('activity/gone.png'));
  await game.until(() => game.texts().includes('规则暂时无法显示，请稍后再试'));
});

test('each set of built-in rules has a page', async () => {
  const read = async (fill: (pop: Rules) => void) => {
    Popup('RulePop').show(fill);
    await game.until(() => game.find('RulePop'));
    // The length filter skips the title and the numbers, so the first match is the page's first
    // rule.
    const [first] = game.texts().filter((text) => text.length > 12);
    // Removes the popup before the next read, which would otherwise find this one still open.
    Popup.getScript().clearPopups();
    await game.step();
    return first;
  };
  const pages = [
    await read((pop) => {
      // The section must be chosen first, because `initView` reads it at once. The second page
      // leaves this call out and gets the exchange rules.
      pop.initPokerRuleView('rank');
      pop.initView('PokerRule');
    }),
    await read((pop) => pop.initView('PokerRule')),
    await read((pop) => pop.initView('PayTurntableRule')),
  ];
  expect(pages.map((text) => text?.slice(0, 4))).toEqual(['积分总榜', '在扑克海', '充值后可']);
});

test('the customer service number can be copied', async () => {
  CCGlobal.customerService = '4000123';
  Popup('CustomerServicePop').show();
  await game.until(() => game.texts().includes('4000123'));
  game.tap('复制');
  await game.until(() => game.texts().includes('复制成功'));
  expect(game.world.copiedText).toBe('4000123');
});
