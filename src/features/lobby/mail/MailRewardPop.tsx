/*
 * Shows one opened mail with the buttons that fit it. init must run first: it stores the mail and
 * its tab, fills in the texts and turns on one of three button sets that share a place: delete and
 * reply for a player's message, claim while there is something to claim, otherwise OK. Claiming
 * and deleting are handed to the tab's mailbox, and the popup closes when they report success.
 */
import { build, Component, escapeRichText, Label, Layout, type Node, screen } from '#engine';
import { closePopup, gx, Popup, Toast } from '#framework';
import {
  ClaimView,
  countText,
  ItemCell,
  type ItemCount,
  Panel,
  PopupFrame,
  PushButton,
  parseAwards,
} from '#ui';
import type { MailRecord } from './endpoints.ts';
import { Letter, LetterBody, letterText } from './letter.tsx';
import type { MailContent } from './mail-content.tsx';
import { MailType } from './mail-rules.ts';
import { dayOfMail, isClaimable } from './user-mail-config.ts';

const TEXT_WIDTH = 660;
const CELL = 88;
const CELL_GAP = 12;
/** The height of the attachment row. The text gets that much less. */
const AWARDS_HEIGHT = 110;

/** What the popup needs of the tab that has opened it. */
type MailView = Pick<MailContent, 'mailbox' | 'folder' | 'delete'>;

/**
 * A cannon skin is set up by the cell's own method once the cell exists; other items are passed as
 * props with their count.
 */
function Attachment({ item }: { item: ItemCount }) {
  const isSkin = gx.account.propsConfig.getPropById(item.propId).propType === 'SKIL_CANNON';
  if (isSkin) return <ItemCell size={CELL} ref={(cell) => cell.initCannonSkinItem(item)} />;
  return <ItemCell size={CELL} item={item} count={countText(item)} />;
}

/** An opened mail: a system mail to claim, or a player's message to answer or delete. */
export class MailRewardPop extends Component {
  title!: Label;
  date!: Label;
  body!: LetterBody;
  awardArea!: Node;
  awards!: Node;
  claimButton!: ClaimView;
  okButton!: Node;
  playerButtons!: Node;
  private opened?: { mail: MailRecord; view: MailView };

  init(mail: MailRecord, view: MailView) {
    this.opened = { mail, view };
    // An empty subtitle falls back to the title too, which ?? would not do.
    this.title.string = mail.subTitle || mail.title;
    this.date.string = dayOfMail(mail);
    const isMessage = view.folder.type === MailType.message;
    this.playerButtons.active = isMessage;
    this.okButton.active = !isMessage && !isClaimable(mail);
    this.claimButton.node.active = !isMessage && isClaimable(mail);
    // This is the mailbox's own lock, which the claim buttons in the gift list use as well.
    this.claimButton.lock = view.mailbox.claiming;
    if (mail.attachment) this.showAttachment(mail);
    // A player's message is plain text, so its markup signs are escaped and a typed <b> appears as
    // typed. The body is filled last because showAttachment changes its height, and show scrolls
    // to the top of the final area.
    this.body.show(isMessage ? escapeRichText(mail.content) : mail.content);
  }

  private showAttachment(mail: MailRecord) {
    const items = isClaimable(mail) ? parseAwards(mail.attachment) : [];
    this.awardArea.active = true;
    // Takes the room from the bottom only: 296 becomes 186 and y moves from -28 to 27, so the top
    // edge stays at 120. The change is relative, so it may be made just once per popup.
    this.body.node.height -= AWARDS_HEIGHT;
    this.body.node.y += AWARDS_HEIGHT / 2;
    for (const item of items) this.awards.addChild(build(<Attachment item={item} />));
    // Each item counts as 100 units wide. Six need 600 and keep full size, while eight need 800
    // and shrink to 0.825. With no items the division gives Infinity and the scale stays 1.
    this.awards.scale = Math.min(1, TEXT_WIDTH / (items.length * (CELL + CELL_GAP)));
  }

  onClaim() {
    if (!this.opened || !isClaimable(this.opened.mail)) return closePopup(this);
    const { mail, view } = this.opened;
    // Only the changes to the popup depend on it still being open. The toast and the account
    // refresh in `done` run even if the player has closed it meanwhile.
    const close = this.whileValid(() => {
      this.claimButton.state = 'claimed';
      closePopup(this);
    });
    view.mailbox.claim(view.folder, mail, {
      done: () => {
        close();
        Toast('领取成功!').show();
        gx.account.refreshAccount();
      },
    });
  }

  onDelete() {
    this.opened?.view.delete(
      this.opened.mail,
      this.whileValid(() => closePopup(this)),
    );
  }

  onReply() {
    // The field `opened` outlives the closing, so the sender can still be read when the next popup
    // is set up.
    closePopup(this);
    Popup('LeaveMessagePop').show((pop) => pop.initData({ roleId: this.opened?.mail.sender }));
  }
}

export default screen(MailRewardPop, (pop, part) => (
  <PopupFrame title="邮件详情" width={800} height={600}>
    <Letter width={724} height={416} y={34}>
      <Label {...letterText.title} ref={part.title} anchorX={0} x={-TEXT_WIDTH / 2} y={154} fit={510} />
      <Label {...letterText.date} ref={part.date} anchorX={1} x={TEXT_WIDTH / 2} y={152} />
      <LetterBody ref={part.body} width={TEXT_WIDTH} height={296} y={-28} />
      <node nodeRef={part.awardArea} y={-126} active={false}>
        <Panel picture="chat-line" color={0xf0d9a8} width={TEXT_WIDTH + 16} height={104} />
        <Layout nodeRef={part.awards} gapX={CELL_GAP} />
      </node>
    </Letter>
    <ClaimView
      ref={part.claimButton}
      state="ready"
      width={220}
      height={76}
      y={-222}
      onClaim={() => pop.onClaim()}
    />
    <PushButton
      nodeRef={part.okButton}
      text="确定"
      width={220}
      y={-222}
      active={false}
      click={() => closePopup(pop)}
    />
    <node nodeRef={part.playerButtons} y={-222} active={false}>
      <PushButton text="删除" look="danger" x={-125} click={() => pop.onDelete()} />
      <PushButton text="回复" look="green" x={125} click={() => pop.onReply()} />
    </node>
  </PopupFrame>
));
