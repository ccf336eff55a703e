/*
 * Plays award lists and New Year words in a running game, and checks them by the amounts on screen
 * and by the follow-ups that ran. Tests call `gx.PopupManager`, let game time pass, and then read
 * the texts. Follow-ups leave their marks in `gone`, which is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Node, stage } from '#engine';
import { gx, Popup, screens } from '#framework';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';
import { awardRowsOf } from './awards.ts';

let game: Awaited<ReturnType<typeof play>>;
let gone: string[];

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  game = await play();
  stage.showScene(new Node('HomeScene'));
  // Without a logged-in account, `openAwards` opens nothing and drops the follow-up.
  haveAccount();
  gone = [];
});

const awards = () => game.texts().filter((text) => /^X/.test(text));

/** Plays the current award list to its end. */
const watch = () => game.step(4.5);

test('award lists are queued, and a scene change releases their locks without running their follow-ups', async () => {
  const released: number[] = [];
  // Follow-ups and releases are recorded apart, because a scene change must skip the first and
  // still run the second.
  const show = (count: number) =>
    gx.PopupManager.showAwardTips([{ propId: 2, propNumAdd: count }], () => gone.push(`X${count}`)).finally(
      () => released.push(count),
    );
  for (const count of [1, 2, 3, 4]) show(count);
  await game.step(1);
  expect(awards()).toEqual(['X1']);
  await watch();
  expect([awards(), gone]).toEqual([['X2'], ['X1']]);
  // List 2 is showing here while 3 and 4 wait. All are released as "cleared", so `gone` keeps just
  // X1.
  Popup.getScript().clearPopups();
  await game.step(1);
  expect([awards(), gone, released.sort()]).toEqual([[], ['X1'], [1, 2, 3, 4]]);
});

/** Describes the items, of which the player has 5 each, to the account. */
function haveItems() {
  const { propsConfig } = gx.account;
  propsConfig.initConfigData({
    prop: [3, 11, 12, 62].map((propId) => ({ propId, propNum: 5, name: '', icon: 'coin' })),
  });
  return propsConfig;
}

test('awards in a response are shown in display units, also if the room sends the new totals first', async () => {
  const propsConfig = haveItems();
  // The watch has to begin before the new totals are applied, or the old counts of 5 would be lost
  // and the gains would come out as 0.
  const noteGains = propsConfig.watchGains();
  const reply = {
    props: [
      { propId: 12, propNum: 8 },
      { propId: 11, propNum: 5 },
      { propId: 3, propNum: 30 },
      { propId: 62, propNum: 155 },
    ],
    propertyChange: { propertys: [{ propertyType: 2, changeValue: 10 }] },
  };
  propsConfig.onPropsChange(reply.props);
  noteGains(reply.props);
  gx.PopupManager.showAwardTipsByData(reply);
  await game.step(2);
  // Item 12 rises from 5 to 8 and shows 3. Item 11 stays at 5 and gets no row. Item 3 gains 25,
  // shown as 2.5, and item 62 gains 150, shown as 1.5. The property change of 10 is shown as it
  // is.
  expect(awards()).toEqual(['X3', 'X2.5', 'X1.5', 'X10']);
});

test('of two responses to requests that were sent together, each has its own gain', () => {
  const propsConfig = haveItems();
  // Both watches begin at a count of 5. The second reply must still count from the first one's 7,
  // so its gain is 3 and not 5.
  const replies = [7, 10].map((propNum) => ({
    noteGains: propsConfig.watchGains(),
    props: [{ propId: 12, propNum }],
  }));
  for (const { noteGains, props } of replies) {
    noteGains(props);
    propsConfig.onPropsChange(props);
  }
  expect(replies.map(({ props }) => awardRowsOf({ props }))).toEqual([
    [{ propId: 12, propNumAdd: 2 }],
    [{ propId: 12, propNumAdd: 3 }],
  ]);
});

test('the awards of several scratch cards are shown together', async () => {
  const UserScratchInfos = ['3:5', '2:100', '2:50'].map((reward) => ({ reward }));
  gx.PopupManager.showScraptCardAward({ UserScratchInfos });
  await game.step(2);
  // Item 2 sums to 150 and comes first although item 3 was won first, since the totals are sorted
  // by id.
  expect(awards()).toEqual(['X150', 'X0.5']);
});

test('a word that can’t be shown leaves no overlay', async () => {
  // Delivering no screen makes the load fail once. The word then ends without a card, which must
  // still destroy the overlay and call back.
  vi.spyOn(screens, 'load').mockImplementationOnce((_, done) => done(undefined));
  gx.PopupManager.showSpringFestivalAwardHaveShadow(90, () => gone.push('word'));
  await game.step(1);
  expect([gone, Popup.getScript().node.children]).toEqual([['word'], []]);
});

test('a list can be shown without its title, or fly to a node', async () => {
  const rows = [{ propId: 2, propNumAdd: 7 }];
  gx.PopupManager.showAwardTipsWithNoTitle(rows);
  await game.step(1);
  expect(game.texts('AwardTipsPop')).toEqual(['X7']);
  await watch();

  const bag = stage.scene!.addChild(new Node('bag'));
  bag.setPosition(500, -300);
  gx.PopupManager.showAwardTipsToNode(rows, bag, () => gone.push('flown'));
  await game.step(1);
  const cell = game.find('lines')!.children[0]!.children[0]!;
  // The cell has arrived when its horizontal distance from the bag is under 1.
  await game.until(() => Math.abs(bag.pointFrom(cell).x) < 1, 5);
  await game.until(() => gone.length, 2);
});
