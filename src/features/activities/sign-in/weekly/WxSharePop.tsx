import { build, Component, Layout, type Node, screen } from '#engine';
import { closePopup, Sound } from '#framework';
import { AwardCell, PopupFrame, PushButton, propById, Sparkles } from '#ui';

/** Replaces the award list in WeChat. No endpoint pays for sharing, so it only shows the awards. */
export class WxSharePop extends Component {
  cells!: Node;

  /** The only occasion is 1, the daily sign-in. The amounts are shown as given. */
  init(_occasion: 1, awards: { propId: number; propNumAdd: number }[]) {
    for (const award of awards) {
      const { icon, name } = propById(award.propId);
      this.cells.addChild(
        build(<AwardCell picture={icon} caption={name} count={`X${award.propNumAdd}`} size={116} />),
      );
    }
    Sound.playSound('sAcceptAward');
  }
}

export default screen(WxSharePop, (pop, part) => (
  <PopupFrame title="签到成功" width={620} height={420}>
    <Sparkles width={480} height={200} y={50} />
    <Layout nodeRef={part.cells} gapX={24} alignX="center" width={540} height={116} y={50} />
    <PushButton text="确定" y={-124} click={() => closePopup(pop)} />
  </PopupFrame>
));
