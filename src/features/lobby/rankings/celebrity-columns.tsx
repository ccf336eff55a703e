/*
 * Defines the columns of the two celebrity lists and gives the server's rows the shape that a
 * ranking list reads. In a column, `cell` draws a listed row from the reply, while `own` draws the
 * player's row from the account, because the reply holds only the player's rank. Both lists share
 * the rank, player and message columns and differ in the holdings between them.
 */
import { Label, Sprite } from '#engine';
import { gx, Popup, sliceName } from '#framework';
import { Avatar, PushButton, type RankColumn, rankColumns, text } from '#ui';
import type { AnyCelebrity, Celebrity, RichCelebrity, WarheadCelebrity } from './endpoints.ts';

/** A celebrity with the fields that a `RankingList` reads. */
export type Ranked<Row = Celebrity> = Row & { rank: number; userId: number };

/**
 * The two replies name the player's id differently: a row with `roleId` gets that as its `userId`,
 * and the other keeps the one it has. The `index` stays as well, because the podium is chosen by
 * it.
 */
export const ranked = <Row extends AnyCelebrity>(row: Row): Ranked<Row> => ({
  ...row,
  rank: row.index,
  userId: 'roleId' in row ? row.roleId : row.userId,
});

const NAME_WIDTH = 9;
const OWN_FRAME = 4;
const ROW_FRAME = 5;

/**
 * Here `item` is both the picture and the key of the player's own stock, while `field` must match
 * the spelling in the reply.
 */
const WARHEADS = [
  { title: '钻石弹头', item: 'warheadZuanShi', field: 'diamondWarheadNum' },
  { title: '黑金弹头', item: 'warheadHeiJin', field: 'blackGoleWarheadNum' },
  { title: '白金弹头', item: 'warhead4', field: 'platinaWarheadNum' },
] as const;

const Who = ({ head, name, frame }: { head: string; name: string; frame: number }) => (
  <node>
    <Avatar head={head} frame={frame} size={62} x={-72} y={1} />
    <Label {...text.count} size={24} string={sliceName(name, NAME_WIDTH)} anchorX={0} x={-32} fit={136} />
  </node>
);

/**
 * Lays out from the left edge: at a width of 200 the picture is centred at 22 - 100 = -78, and the
 * text starts at 44 - 100 = -56 with 154 to fill.
 */
const Holding = ({ picture, count, width }: { picture: string; count: number; width: number }) => (
  <node>
    <Sprite picture={picture} width={44} height={44} x={22 - width / 2} />
    <Label {...text.count} size={24} string={`X${count}`} anchorX={0} x={44 - width / 2} fit={width - 46} />
  </node>
);

/** The count is below the picture, because three of these share a row. */
const WarheadHolding = ({ picture, count, width }: { picture: string; count: number; width: number }) => (
  <node>
    <Sprite picture={picture} width={40} height={40} y={13} />
    <Label {...text.count} size={21} string={`X${count}`} y={-17} fit={width - 14} />
  </node>
);

const who: RankColumn<Ranked> = {
  title: '玩家',
  share: 1.7,
  cell: ({ headImg, nickName }) => <Who head={headImg} name={nickName} frame={ROW_FRAME} />,
  own: () => <Who head={gx.account.userHead} name={gx.account.userName} frame={OWN_FRAME} />,
};

const message: RankColumn<Ranked> = {
  title: '',
  share: 0.9,
  // The popup gets the whole row, including the `userId` that `ranked` has set.
  cell: (row) => (
    <PushButton
      text="留言"
      look="green"
      width={108}
      height={64}
      click={() => Popup('LeaveMessagePop').show((pop) => pop.initData(row))}
    />
  ),
};

const warheads = WARHEADS.map(
  ({ title, item, field }): RankColumn<Ranked<WarheadCelebrity>> => ({
    title,
    share: 0.85,
    cell: (row, { width }) => <WarheadHolding picture={item} count={row[field]} width={width} />,
    // Looks up the stock when it is drawn and ignores the entry, which has no counts.
    own: (_, { width }) => (
      <WarheadHolding
        picture={item}
        count={gx.account.propsConfig.getPropByName(item).propNum}
        width={width}
      />
    ),
  }),
);

const coins: RankColumn<Ranked<RichCelebrity>> = {
  title: '金币',
  share: 2.55,
  // A fixed width keeps picture and number together in this broad column.
  cell: ({ amount }) => <Holding picture="coin" count={amount} width={200} />,
  own: () => <Holding picture="coin" count={gx.account.coins} width={200} />,
};

/** The row of the warhead ranking. */
export const BombRankItem = [rankColumns.rank(), who, ...warheads, message];
/** The row of the rich ranking. */
export const UserRankItem = [rankColumns.rank(), who, coins, message];
