/*
 * Shows the mail box as a list or as one opened letter, two panels of the same popup that swap
 * places. Taps send requests through MailController; the replies change MailModel, and its events
 * come back to updateSelf, which redraws. The window keeps just the id of the open mail, 0
 * standing for the list, and looks the mail up again whenever it needs it.
 */
#include "maincity/mail/LayerMail.h"

#include <algorithm>

#include "Utils/ResourceUtils.h"
#include "core/tables/ItemIds.h"
#include "maincity/LevelUpController.h"
#include "maincity/mail/MailController.h"
#include "maincity/mail/MailModel.h"
#include "ui/Kit.h"
#include "ui/boxes/CustomTips.h"
#include "ui/icons/ItemIcons.h"
#include "ui/kit/ActionCreator.h"
#include "ui/popups/PopReward.h"
#include "ui/text/LongText.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace {

// Experience comes as an id and a count like the other attachments, but its icon is built by hand
// from the "exp" picture; the other ids go to createItemIcon.
UIToolHeader* createAttachment(ItemCount item) {
    if (item.id != kExperienceId) return createItemIcon(item);
    // It is no item, and needs no row among them.
    auto* icon = UIToolHeader::create(ResourceUtils::getSmallIconPath("exp"), UIToolHeader::kNoTool);
    icon->setNumEx(item.count);
    icon->setToolId(item.id);
    icon->setTipsEnabled(true);
    return icon;
}

}  // namespace

bool LayerMail::init() {
    if (!initPopup("Image/UINewmail/UINewmail.ExportJson", "Image_di", "Button_guanbi")) return false;
    Widget* row = LayoutReader::need("Image/UINewmail/UINewmail_node.ExportJson");
    mList = LazyList::createIn(getRoot()->need<Widget>("mailListView"), {row->getContentSize()}, row,
                               [this](Widget* thing, int index) { setItemByIdx(thing, index); });
    mList->setName("List_Mails");
    CustomScrollBar::addTo(mList, getRoot()->need<Widget>("Pnl_Bar"));
    bindButtons(getRoot(), {{"Button_yijianshanchu", onBtnDeleteNow},
                            {"Button_yijianlingqu", onBtnGetRewardNow},
                            {"Button_fanhui", [this] { onBtnReturn(); }},
                            {"Btn_delete", [this] { onBtnDelete(); }},
                            {"Button_lingqu", [this] { onBtnGetReward(); }}});
    setDeliberate({getRoot()->need("Button_yijianshanchu")});
    // The mails may have been loaded before this window existed, and no event will tell of that,
    // so the list is filled once by hand after subscribing.
    MailModel::getInstance()->addObserver(this);
    showView(true);
    updateMail();
    return true;
}

// The list is counted again on every event, as its length or its rows may have changed. openMail
// then runs without its animation, since the letter is refreshed rather than opened; while the
// list is showing, mMailId is 0, which matches no mail, and the list stays up. A deletion leads
// back to the list, because the open mail may be the one that went.
void LayerMail::updateSelf(void* param) {
    const ObserverParam& event = eventOf(param);
    updateMail();
    // The one that is open may be emptied now, or gone.
    if (event.id == MAIL_TAKEN || event.id == MAIL_LOADED) openMail(mMailId, false);
    if (event.id == MAIL_TAKEN) {
        showPopReward();
    } else if (event.id == MAIL_DELETED || event.id == MAIL_ALL_DELETED) {
        showView(true);
        CustomTips::show("邮件删除成功");
    }
    if (event.id == MAIL_ALL_DELETED) mList->jumpToTop();
}

// --- the list

void LayerMail::showView(bool list) {
    // Clearing the id here covers every way back to the list, so getPlace then gives {0}, and a
    // goTo with that place ends on the list again.
    if (list) mMailId = 0;
    setShown(getRoot(), "Pnl_List", list);
    setShown(getRoot(), "Image_xiangqing", !list);
}

void LayerMail::updateMail() {
    const MailModel* model = MailModel::getInstance();
    const size_t count = model->getMails().size();
    setText(getRoot(), "Label_shuliang", format("%zu/%d", count, model->getMailCountMax()));
    setShown(getRoot(), "Image_meiyouyoujian", count == 0);
    setShown(getRoot(), "Pnl_Bar", count > 0);
    mList->setCount(count);
}

// The tap keeps the mail's id, not its index, because new mails go in at the front: what was at
// index 0 is at index 1 after the next arrival.
void LayerMail::setItemByIdx(Widget* row, int index) {
    const MAIL_INFO& mail = MailModel::getInstance()->getMails()[index];
    setPlainText(row, "Label_youjianbiaoti", mail.title, 420);
    setPlainText(row, "Label_title", mail.sender, 300);
    setPlainText(row, "Label_riqi", mail.date.substr(0, MailModel::kDateLength), 150);
    setShown(row, "Image_fujian", mail.hasSomethingToTake());
    bindButtons(row, {{"Button_youjianjichu", [this, id = mail.id] { openMail(id, true); }}});
}

void LayerMail::onBtnGetRewardNow() {
    if (!MailModel::getInstance()->hasSomethingToTake()) return CustomTips::show("邮件中暂无可领取的奖励");
    MailController::getInstance()->onGetAccessory(MailModel::kAllMails);
}

// A mail counts as emptied when it has attachments and they were taken: two attachments at stat 2
// count, the same two at stat 1 don't, and neither does a letter that never had any. Without such
// a mail no request is sent.
void LayerMail::onBtnDeleteNow() {
    auto isEmptied = [](const MAIL_INFO& mail) {
        return !mail.accessories.empty() && !mail.hasSomethingToTake();
    };
    if (std::ranges::none_of(MailModel::getInstance()->getMails(), isEmptied))
        return CustomTips::show("暂无可删除的邮件");
    MailController::getInstance()->onDeleteMail(MailModel::kAllMails);
}

// --- one mail

void LayerMail::openMail(int mailId, bool withAction) {
    mMailId = mailId;
    // A mail that is gone gives null, and showView(true) then also resets the id stored just
    // above.
    const MAIL_INFO* mail = MailModel::getInstance()->getMail(mailId);
    if (!mail) return showView(true);
    // The model raises stat when the reply comes, and that reply raises no event, so opening a
    // mail doesn't lead back into this method.
    if (mail->stat == MAIL_INFO::kUnread) MailController::getInstance()->onOpenMail(mailId);

    showView(false);
    auto* letter = getRoot()->need<Widget>("Image_xiangqing");
    if (withAction) ActionCreator::runCommDlgAction(letter, nullptr);
    setPlainText(letter, "Label_youjianbiaoti2", mail->title, 600);
    setPlainText(letter, "Label_fajianren", mail->sender, 400);
    setLongText(letter, "Label_youjianneirong", mail->content);
    setTextAddStroke(letter->need<Text>("Label_youjianneirong"), {120, 0, 0},
                     mail->accessories.empty() ? 2 : 1);

    // A taken mail still holds its accessories, so the grid's count hangs on this flag: three
    // attachments give 3 icons at stat 1 and 0 at stat 2. The flag also picks which of the two
    // buttons shows, delete or take.
    const bool filled = mail->hasSomethingToTake();
    setShown(letter, "Btn_delete", !filled);
    setDeliberate({letter->need("Btn_delete")});  // each time: another mail lies under the finger
    setShown(letter, "Button_lingqu", filled);
    setShown(letter, "Pnl_tools", filled);
    auto* items = letter->need<ScrollView>("ListView_Item");
    fillGrid(items, {{88, 88}, 0}, filled ? mail->accessories.size() : 0, [mail](int index) {
        UIToolHeader* icon = createAttachment(mail->accessories[index]);
        if (icon) icon->setScale(0.75f);
        return icon;
    });
    items->jumpToLeft();
}

void LayerMail::onBtnReturn() {
    showView(true);
    updateMail();
}

void LayerMail::onBtnGetReward() {
    const MAIL_INFO* mail = MailModel::getInstance()->getMail(mMailId);
    if (!mail || !mail->hasSomethingToTake()) return CustomTips::show("没有可领取的奖励");
    MailController::getInstance()->onGetAccessory(mMailId);
}

void LayerMail::onBtnDelete() {
    const MAIL_INFO* mail = MailModel::getInstance()->getMail(mMailId);
    if (mail && mail->hasSomethingToTake()) return CustomTips::show("邮件中有可领取的奖励");
    MailController::getInstance()->onDeleteMail(mMailId);
}

// Attachments can hold experience, so a level check goes along as the popup's callback.
void LayerMail::showPopReward() {
    PopReward::showItems(MailModel::getInstance()->getShowItems(),
                         [] { LevelUpController::getInstance()->checkLevelUp(nullptr); });
}
