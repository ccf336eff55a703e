/*
 * Maps popup names to functions that open each popup's script with fixed example arguments; the
 * callbacks handed over do nothing, so answering a popup has no effect. `satisfies` checks the map
 * against `Samples`.
 */
import type { Samples } from '#src/dev/samples.ts';

const methods = [
  { name: '手机支付', icon: 'iphone', value: 'mobile' },
  { name: '银行卡', icon: 'icon-card', value: 'bank' },
  { name: '充值卡', icon: 'cardHF', value: 'card' },
  { name: '话费支付', icon: 'iphone', value: 'credit' },
  { name: '信用卡', icon: 'icon-card', value: 'creditCard' },
];

export default {
  ChargeTipsPop: (pop) => pop.init('cancel'),
  JoinPayPop: (pop) =>
    pop.init(
      'coins-6',
      { payMethod: 'test', brand: 'local', platform: 'WAP' },
      () => {},
      () => {},
    ),
  WebPayMethodPop: (pop) => pop.init({ price: 6, payTypeBeans: methods }, () => {}),
} satisfies Samples;
