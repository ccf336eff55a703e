/*
 * Lists the player's prize records in pages and lets the waiting ones be claimed. A claim first
 * opens the receiver form; once that is saved the request goes out, the row changes to the audit
 * state at once, and the list is loaded again a little later. For each row, statusOf picks a
 * button or a label from the record's status and type. A shared lock keeps a new claim from
 * starting while a request is under way.
 */
import { Component, Label, screen } from '#engine';
import { Linker, Popup, RequestLock, Toast } from '#framework';
import { bridge } from '#platform';
import { isVideoType, PRIZE_TYPES, RECEIVE_STATUS } from '#src/platform/prize-types.ts';
import {
  colors,
  fromReply,
  HelpButton,
  type PagedListView,
  PopupFrame,
  PushButton,
  RecordList,
  TOUCH_SIZE,
  text,
} from '#ui';
import type { PrizeRecord } from './endpoints.ts';
import {
  AFTER_TOAST,
  askForReceiver,
  PHONE_USED,
  successText,
  toastLater,
  warnOfUsedPhone,
} from './receiver.ts';

const CLAIMED_ALREADY = 101;
/** Seconds that the server needs to list a claim. */
const RELOAD_DELAY = 1.3;

/** The player's prizes: those that wait are claimed here, and those that were sent show their details. */
export class RecordAward extends Component {
  list!: PagedListView<PrizeRecord>;
  /**
   * Goes out with each page request, so the filter also holds for the reload after a claim.
   */
  private sendLogId?: number;
  private readonly lock = new RequestLock();

  /** Lists only the prizes of one send log. */
  setSendId(id: number) {
    this.sendLogId = id;
  }

  loadPage(page: number, pageSize: number) {
    const link = Linker('GetRecordAward', { page, pageSize, sendLogId: this.sendLogId });
    // Sorting works in place, so slice copies the reply first. The order by status applies within
    // one page, and an undefined reply is passed on as it is.
    return fromReply(link, (records) => records?.slice().sort((a, b) => a.receiveStatus - b.receiveStatus));
  }

  onClaim(record: PrizeRecord) {
    // A form that is closed without saving sends no claim.
    if (!this.lock.isHeld) askForReceiver(record.awardsType, (isSaved) => isSaved && this.claim(record));
  }

  onDetails({ receiveRemark = '' }: PrizeRecord) {
    Popup('ToastDialogPop').show((dialog) => {
      Object.assign(dialog.titleLabel, { wrap: 450, lineHeight: 30, size: 26 });
      // Adds a line break after each full-width comma for reading, while the copy button hands
      // over the remark without the added breaks.
      dialog
        .setTitle(receiveRemark.replaceAll('，', '，\n'))
        .setEnsureBtnTxt('确定')
        .setCancelBtnTxt('复制')
        .onCancel(() => bridge('copyText', receiveRemark).called());
    });
  }

  onRules() {
    Popup('RulePop').show((pop) => pop.initView('RecordAwardRule'));
  }

  private claim(record: PrizeRecord) {
    Linker('GetReceiveAward', { activityId: record.activityId, id: record.id })
      .holding(this.lock)
      .showMessage(false)
      .request(
        ({ isSuccess }) => {
          // Shown before the check of the popup, so the player learns the result even after
          // closing it. Only the steps that touch the list need the popup to be alive.
          Toast(isSuccess ? successText('领取成功', record.awardsName) : '领取失败').show();
          if (!isSuccess || !this.isValid) return;
          // Changes the row at once, as the server may not list the claim until the reload delay
          // has passed. It also removes the claim button.
          record.receiveStatus = RECEIVE_STATUS.AUDITING;
          this.list.redraw();
          this.after(RELOAD_DELAY, () => this.list.restart());
        },
        (_, code) => {
          if (code === CLAIMED_ALREADY) toastLater(AFTER_TOAST, '请不要重复操作');
          // A phone number that was used before opens the form again for the same record, so that
          // another one can be entered. The warning follows 1.6 seconds later.
          if (code !== PHONE_USED || !this.isValid) return;
          this.onClaim(record);
          warnOfUsedPhone();
        },
      );
  }
}

/**
 * Phone credit has details only with a remark. The other types listed here get the button even
 * without one, and onDetails then shows an empty text.
 */
const hasDetails = ({ awardsType: type, receiveRemark }: PrizeRecord) =>
  type === PRIZE_TYPES.shoppingCard ||
  type === PRIZE_TYPES.goods ||
  isVideoType(type) ||
  (type === PRIZE_TYPES.phoneCredit && Boolean(receiveRemark));

const BUTTON = { width: 150, height: TOUCH_SIZE };

/**
 * The waiting and audit states are tested first, so the details button can appear only for a
 * record that is in neither.
 */
function statusOf(pop: RecordAward, record: PrizeRecord) {
  if (record.receiveStatus === RECEIVE_STATUS.WAIT)
    return <PushButton {...BUTTON} text="待领取" click={() => pop.onClaim(record)} />;
  if (record.receiveStatus === RECEIVE_STATUS.AUDITING)
    return <Label {...text.count} size={24} string="审核中" color={colors.gold} />;
  if (hasDetails(record))
    return <PushButton {...BUTTON} text="查询" look="green" click={() => pop.onDetails(record)} />;
  return <Label {...text.count} size={24} string="已发放" color={colors.good} />;
}

export default screen(RecordAward, (pop, part) => (
  <PopupFrame title="兑换记录" width={1040} height={620} y={-10}>
    <RecordList<PrizeRecord>
      ref={part.list}
      width={960}
      height={460}
      y={22}
      rowHeight={80}
      pageSize={10}
      empty="您当前还没有领取记录"
      load={(page, pageSize) => pop.loadPage(page, pageSize)}
      columns={[
        { title: '手机号', share: 1.1, cell: (record) => record.receiverMobile || '未填写' },
        { title: '领取时间', share: 1.5, cell: (record) => record.createTime },
        { title: '奖品', share: 1.2, cell: (record) => record.awardsName },
        { title: '状态', cell: (record) => statusOf(pop, record) },
      ]}
    />
    <Label {...text.hint} string="( 奖励记录最高保留15天，请及时领取 )" y={-246} />
    <HelpButton name="ruleBtn" x={240} y={-246} click={() => pop.onRules()} />
  </PopupFrame>
));
