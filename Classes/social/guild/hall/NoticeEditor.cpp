#include "social/guild/hall/NoticeEditor.h"

#include "social/guild/MyGroupController.h"
#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"
#include "ui/text/PlainText.h"

using namespace engine;

bool NoticeEditor::init() {
    if (!initPopup("Image/UIGang/UIGang_Public.ExportJson", "Img_Public", "Btn_Close")) return false;
    const Declaration& notices = MyGroupModel::getInstance()->getGroupDeclaration();
    mDrafts = {notices.remark1, notices.remark2};
    bindNotice(kInside, "TextField_Public_In", "Label_Inside");
    bindNotice(kOutside, "TextField_Public_Out", "Label_Outside");
    mTabs.bind(getRoot(), {{"Btn_Inside", "Pnl_Inside"}, {"Btn_Outside", "Pnl_Outside"}}, nullptr);
    mTabs.select(kInside);
    bindButton(getRoot()->need("Btn_Save"), [this] {
        MyGroupController::getInstance()->sendModifyDeclarationMsg(mDrafts[kInside], mDrafts[kOutside]);
    });
    return true;
}

void NoticeEditor::bindNotice(NoticeTabs notice, const std::string& box, const std::string& label) {
    setPlainParagraph(getRoot(), label, mDrafts[notice]);
    // The box has one line only: it holds the text while the keyboard is open, and the label shows all of it.
    getRoot()->need<TextBox>(box)->addEventListener(
        [this, notice, label](TextBox* sender, TextBoxEvent event) {
            const std::string offered = plainText(mDrafts[notice], sender->getMaxLength());
            if (event == TextBoxEvent::Began) sender->setString(offered);
            if (event == TextBoxEvent::Ended) {
                // Unless he has written, the notice keeps what the box can't show.
                if (sender->getString() != offered) mDrafts[notice] = sender->getString();
                sender->setString("");
            }
            setPlainParagraph(getRoot(), label, sender->isTyping() ? sender->getString() : mDrafts[notice]);
        });
}
