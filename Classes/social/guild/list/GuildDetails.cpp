#include "social/guild/list/GuildDetails.h"

#include "social/guild/GuildLooks.h"
#include "social/guild/list/JoinGroupModel.h"
#include "ui/Kit.h"
#include "ui/text/PlainText.h"

bool GuildDetails::init(const GROUP_INFO& guild) {
    if (!initPopup("Image/UIGang/UIGang_Details.ExportJson", "Img_di", "Btn_Close")) return false;
    engine::Widget* root = getRoot();
    if (auto* emblem = guild::putEmblem(root->need("Pnl_Flag"), guild.resId)) emblem->setName("ImageFlag");
    guild::showNameAndLevel(root, guild.name, format("Lv%d", guild.level));
    setPlainText(root, "Lab_Wang", guild.leader, 150);
    setText(root, "Lab_Manage", format("%d/%d", guild.curNum, guild.maxNum));
    setText(root, "Lab_ID", guild.id);
    setText(root, "Lab_Rank", guild.orderNum);
    setPlainParagraph(root, "Lab_Public", guild.remark2);
    return true;
}
