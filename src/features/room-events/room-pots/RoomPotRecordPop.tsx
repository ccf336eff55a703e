/*
 * Lists who has opened a room's pot, with the multiplier and the coins won. The list loads its
 * rows through the GetRoomPotRecord endpoint, and a help button leads to the rules. The columns
 * only map fields of a row to cells.
 */
import { Component, screen } from '#engine';
import { gx, Linker, Popup } from '#framework';
import { COIN } from '#platform';
import { type Column, FeatureFrame, fromReply, HelpButton, RecordList } from '#ui';
import { PrizeAmount } from '../prize-amount.tsx';
import type { PotOpening } from './endpoints.ts';
import { themeOf } from './themes.ts';

const columns: Column<PotOpening>[] = [
  { title: '昵称', share: 1.4, cell: ({ drawUserName }) => drawUserName },
  { title: '倍数', share: 0.6, cell: ({ extension }) => extension },
  {
    title: '奖励',
    share: 1.2,
    // Wraps the plain coin count as a prize, the form that PrizeAmount draws.
    cell: ({ poolAwardCoin }) => <PrizeAmount prize={{ propId: COIN, propNum: poolAwardCoin }} style="w" />,
  },
];

/** The latest openings of the room's pot. */
export class RoomPotRecordPop extends Component {
  /**
   * Read when the list loads, so it can be replaced after the popup is built, as the sample does
   * to show a fixed room.
   */
  roomId = gx.account.roomConfig.enterRoomId;

  onRuleClick() {
    Popup('RoomPotRulePop').show();
  }
}

export default screen(RoomPotRecordPop, (pop) => (
  <FeatureFrame look={themeOf().look} title="中奖记录" width={860} height={620}>
    <RecordList<PotOpening>
      width={790}
      height={500}
      y={-16}
      columns={columns}
      load={() => fromReply(Linker('GetRoomPotRecord', { roomId: pop.roomId }), ({ record }) => record)}
    />
    <HelpButton name="rule" size={72} x={-330} y={292} click={() => pop.onRuleClick()} />
  </FeatureFrame>
));
