/*
 * Shows one past round in a popup: the winner between the two weapons, and below them the player's
 * own bets. The opener passes the round to init, which draws the fight at once from that record
 * and requests only the bet ids, so the lower row fills in later. Both parts are added to nodes
 * that the screen's refs supply.
 */
import { build, Component, easings, Label, moveTo, type Node, screen } from '#engine';
import { Linker } from '#framework';
import { Panel, PopupFrame, text } from '#ui';
import { type Side, winnerTypeOf } from '../constants.ts';
import type { DuelRoundRecord } from '../endpoints.ts';
import { BetPicture, captionText, getDuleConfigById, Light, LOOKS } from '../looks.tsx';

const BET_PITCH = 92;
const PEOPLES = { red: '(人鱼)', blue: '(娜迦)' };

const nameOf = (id: number) => getDuleConfigById(id)?.playName ?? '';

const Weapon = ({ id, side, x }: { id: number; side: Side; x: number }) => (
  <Panel picture={`duel-plate-${side}`} width={230} height={210} x={x}>
    <BetPicture id={id} size={130} y={22} />
    <Label {...captionText} string={nameOf(id) + PEOPLES[side]} y={-72} fit={200} />
  </Panel>
);

/** One past round: its fight, and what the player had bet on. */
export class DuelFightDetailPop extends Component {
  fight!: Node;
  toolsLayer!: Node;

  /**
   * Meant for one call per popup, since it adds to the fight node without clearing it.
   */
  init({ issue, playConfigA, playConfigB, playConfigC }: DuelRoundRecord) {
    // An outcome without a winner type takes the red look, as pictureOfBet does, so that the
    // destructuring has an object to read.
    const { light, title } = LOOKS[winnerTypeOf(playConfigA) ?? 'red'];
    this.fight.addChild(
      build(
        <node>
          <Light picture="rays" width={320} height={320} color={light} />
          <BetPicture id={playConfigA} size={210} y={8} />
          <Label {...text.gold} size={42} string={title} y={-88} />
          <Weapon id={playConfigB} side="red" x={-290} />
          <Weapon id={playConfigC} side="blue" x={290} />
        </node>,
      ),
    );
    // The ids are copied before sorting, which leaves the reply as it was. The comparator makes
    // the order numeric; the default one would put 10 before 2.
    Linker('GetDuelSelfFigthDetail', { issue })
      .for(this)
      .request((ids = []) => this.showBets([...ids].sort((a, b) => a - b)), 'ignore');
    // Starting at 0 gives the move to the resting height of 50 a distance to cover.
    this.node.y = 0;
    this.node.run(moveTo(0.35, 0, 50, easings.back.out));
  }

  /**
   * Centres the row on the panel: two bets stand at -46 and 46, three at -92, 0 and 92. Nine take
   * up 822 of the panel's 850 units, and a tenth would stick out.
   */
  showBets(ids: number[]) {
    for (const [index, id] of ids.entries()) {
      this.toolsLayer.addChild(
        build(
          <node x={(index - (ids.length - 1) / 2) * BET_PITCH}>
            <BetPicture name="icon" id={id} size={76} y={14} />
            <Label {...captionText} name="name" size={20} string={nameOf(id)} y={-42} fit={BET_PITCH - 6} />
          </node>,
        ),
      );
    }
  }
}

export default screen(DuelFightDetailPop, (_, part) => (
  <PopupFrame title="对决详情" width={920} height={530} y={50}>
    <node ref={part.fight} y={92} />
    <Label {...text.heading} string="我的资助" y={-60} />
    <Panel nodeRef={part.toolsLayer} picture="well" width={850} height={140} y={-156} />
  </PopupFrame>
));
