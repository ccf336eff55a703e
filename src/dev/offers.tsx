/*
 * Lays out variants of the goods card, the award row and the claim button in rows, with one amount
 * written in several styles below them. The cards differ in look, tag, note, price and sold-out
 * text, and the claim buttons cover the locked, ready and claimed states. Of the two locked
 * buttons, one has its own text and a handler that shows a toast.
 */
import { Label, Layout } from '#engine';
import { Linker, Toast } from '#framework';
import { type AmountStyle, AwardRow, ClaimButton, formatAmount, GoodsCard, SeaBackdrop, text } from '#ui';
import { haveAccount } from './account.ts';

/**
 * Each style formats the same 25,678, so that differences in rounding and unit stand side by side.
 */
const STYLES: AmountStyle[] = ['plain', 'wan', 'wanTwoDecimals', 'wanWhole', 'w', 'wWhole'];

/**
 * Being a function, it creates a link only when a claim button calls it, not when the sheet is
 * built.
 */
const request = () => Linker('HttpHeartBeat');

/** Goods cards, award rows, claim buttons and the styles of amounts. */
export function offers() {
  haveAccount();
  return (
    <node fill>
      <SeaBackdrop />
      <Layout gapX={24} width={1280} height={290} y={185}>
        <GoodsCard title="6万金币" picture="coins-1" note="赠6钻石" price="￥6" />
        <GoodsCard look="epic" title="330钻石" picture="jewels-3" tag="8折" price="￥30" />
        <GoodsCard
          look="gold"
          title="黄金弹头"
          picture="warhead3"
          note="剩余3件"
          price={200}
          currency="jewel"
        />
        <GoodsCard title="每日礼包" picture="chest-wood" price="￥1" soldOut="已购买" />
      </Layout>
      <AwardRow awards="2:125000,3:55,58:150,11:3" showsNames x={-380} y={-40} />
      <AwardRow awards="1:5,2:500,11:1,12:1,13:1,16:1" quality="epic" width={400} x={80} y={-40} />
      <AwardRow awards="" emptyText="暂无奖励" x={440} y={-40} />
      <Layout gapX={24} width={1280} height={70} y={-185}>
        <ClaimButton claim={{ state: 'locked', request }} />
        <ClaimButton
          claim={{ state: 'locked', request, onLocked: () => Toast('前往').show() }}
          texts={{ locked: '前往' }}
        />
        <ClaimButton claim={{ state: 'ready', request }} />
        <ClaimButton claim={{ state: 'claimed', request }} />
      </Layout>
      <Layout gapX={36} width={1280} height={40} y={-280}>
        {STYLES.map((style) => (
          <Label {...text.count} string={`${style}: ${formatAmount(25_678, style)}`} />
        ))}
      </Layout>
    </node>
  );
}
