/*
 * Lays out sample cells in two rows, one of items and skins and one of avatars. Each function in
 * `fills` receives a finished cell through `ref` and sets it up in its own way, so a new case
 * needs only one more function.
 */
import { Layout } from '#engine';
import { Avatar, ItemCell, type PropItem, SeaBackdrop } from '#ui';
import { haveAccount } from './account.ts';

const WORN = 5002;
/**
 * Counted from the moment the module loads, so the end of the skin's term lies ahead whenever the
 * samples are opened.
 */
const NEXT_WEEK = new Date(Date.now() + 7 * 86_400_000).toISOString();

const fills: ((cell: PropItem) => void)[] = [
  (cell) => cell.initItem({ propId: 3, propNum: 125 }),
  (cell) => cell.initItem({ propId: 23, propNum: 1 }),
  (cell) => {
    const coins = { propId: 2, propNum: 125_000 };
    cell.initItem(coins);
    cell.FreshNum(coins);
  },
  (cell) => {
    cell.initItem({ propId: 31, propNum: 7 });
    cell.setSelectedFrame();
  },
  (cell) => cell.initSkin({ skinId: WORN }),
  (cell) => cell.initSkin({ skinId: 5001, useEndTime: NEXT_WEEK }),
  (cell) => cell.initSkin({ skinId: 4001 }),
  (cell) => cell.initSkin({ skinId: 0, isSystem: true }),
  (cell) => cell.initCannonSkinItem({ propId: 90, propNum: 3 }),
];

/** Items, skins and avatars in their cells. A tap on an item opens its description. */
export function cells() {
  // The account and its equipped skin must be in place before the cells are filled, as one of them
  // shows this same skin.
  haveAccount().batteryConfig.setEquipBattery(WORN);
  return (
    <node fill>
      <SeaBackdrop />
      <Layout gapX={24} width={1280} height={120} y={120}>
        {fills.map((fill) => (
          <ItemCell ref={fill} />
        ))}
      </Layout>
      <Layout gapX={24} width={1280} height={120} y={-60}>
        {[0, 1, 2, 3, 4, 5, 6, 7].map((head) => (
          <Avatar head={head} frame={head % 2} />
        ))}
      </Layout>
    </node>
  );
}
