/*
 * Puts the cannons, the controls and the awards over the simulated sea by registering their
 * managers in the shared gx object. The sea registers the fish manager itself.
 */
import { Component, Node } from '#engine';
import { gx, WebSocketLink } from '#framework';
import { AccountManager } from '#platform';
import { SeaBackdrop } from '#ui';
import { AwardManager } from '../room/awards/award-manager.ts';
import { ControlManager } from '../room/scene/control-manager.ts';
import { CannonManager } from '../room/seats/cannon-manager.ts';
import { Gunners } from './gunners.ts';
import { Sea } from './sea.tsx';

/** Four seats over a full sea, without a server. */
class Seats extends Component {
  override onLoad() {
    const { node } = this;
    gx.WSLinkManager = node.addComponent(WebSocketLink);
    gx.AccountManager = new AccountManager();
    // Set before the cannon manager is added, so that the account is complete by then. The gunners
    // come last, after all these managers.
    gx.AccountManager.cannonLevel = 1000;
    gx.ControlManager = node.addComponent(ControlManager);
    gx.CannonManager = node.addComponent(CannonManager);
    gx.AwardManager = node.addChild(new Node('AwardManager'), 2).addComponent(AwardManager);
    node.addComponent(Gunners);
  }
}

export const seats = () => (
  <node fill>
    <SeaBackdrop />
    <Sea fill />
    <Seats fill />
  </node>
);
