import { Component, Label, type Node, type NodeProps } from '#engine';
import { CLOSE, gx, isInRoom } from '#framework';
import { HelpButton, Panel, PushButton, rankText, type TextButton, text } from '#ui';
import type { Standing } from '../standing-card.tsx';
import type { SeasonRanking } from './endpoints.ts';

/** Every tab has a narrow column on the left and a wide one on the right. */
export const TAB = { width: 1140, height: 500 };
export const SIDE = { x: -430, width: 280 };
export const MAIN = { x: 146, width: 848 };

/** What the daily and the total ranking share: the player's own standing, and the way into a room. */
export abstract class SeacraftRankTab extends Component {
  own!: Standing;
  go!: TextButton;
  protected activityId = 0;

  protected showOwn({ selfRank, selfIntegral = 0 }: SeasonRanking, award?: string) {
    this.own.show({ '我的排名：': rankText(selfRank), '竞争力：': selfIntegral }, award);
    this.go.text = selfRank ? '我要冲榜' : '我要上榜';
  }

  onGoButtonClick() {
    if (isInRoom()) this.node.emitEvent(CLOSE);
    else gx.SceneManager.enterGameRoom(gx.account.roomConfig.defaultRoomId);
  }
}

export const GoButton = ({ tab, ...rest }: NodeProps & { tab: SeacraftRankTab }) => (
  <PushButton
    ref={(it) => {
      tab.go = it;
    }}
    text="我要上榜"
    width={230}
    click={() => tab.onGoButtonClick()}
    {...rest}
  />
);

/** A question mark that opens a note on its right. Any tap closes the note again. */
export function Tips({ note, ...rest }: NodeProps & { note: string }) {
  let panel: Node;
  const show = (isShown: boolean) => () => {
    panel.active = isShown;
  };
  return (
    <node {...rest}>
      <HelpButton name="tips" click={show(true)} />
      <node
        ref={(it) => {
          panel = it;
        }}
        active={false}
        width={4000}
        height={4000}
        click={show(false)}
      >
        <Panel picture="paper" width={420} height={116} x={244} y={-20}>
          <Label {...text.paper} string={note} size={22} wrap={370} />
        </Panel>
      </node>
    </node>
  );
}
