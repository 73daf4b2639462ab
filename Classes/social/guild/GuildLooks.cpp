/*
 * Draws the parts that guild screens share: emblems, heads, badges, names, presence and prizes.
 * The functions keep no state; they look widgets up by name under a root or fill a given holder,
 * so the layout must contain those names. Emblem paths and presence come from MyGroupModel, which
 * has to be filled first.
 */
#include "social/guild/GuildLooks.h"

#include "social/guild/MyGroupModel.h"
#include "ui/Kit.h"
#include "ui/icons/ItemIcons.h"
#include "ui/text/PlainText.h"

using namespace engine;

namespace guild {

Picture* putPicture(Widget* holder, const std::string& path) {
    Picture* picture = path.empty() ? nullptr : Picture::create(path);
    if (picture) {
        const Size frame = holder->getContentSize(), size = picture->getContentSize();
        // The smaller ratio keeps the whole picture inside: 200x50 in a 100x100 holder gives 0.5
        // and 2, so 0.5.
        picture->setScale(std::min(share(frame.width, size.width), share(frame.height, size.height)));
    }
    putInto(holder, picture);
    return picture;
}

Picture* putEmblem(Widget* holder, int emblemId) {
    return putPicture(holder, MyGroupModel::getGroupIconPath(emblemId));
}

void putHead(Widget* root, int petResId, int level) {
    if (auto* head = putIcon(root->need("Pnl_HeadIcon"), UIToolHeader::create(petResId))) head->setLvl(level);
}

void showVipBadge(Widget* root, int vipLevel) {
    setPicture(root, "Img_VIP", format("Image/Icon/vip/btn_VIP%d.png", vipLevel));
}

void showNameAndLevel(Widget* root, const std::string& name, const std::string& level) {
    auto* label = root->need<Text>("Lab_GangName");
    setPlainText(label, name, 6 * label->getFontSize());
    setText(root, "Lab_GangLevel", level);
    // Measured only after the name is set, since the width depends on it: a label at 50, 120 wide,
    // puts the level at 180.
    root->need("Lab_GangLevel")->setPositionX(label->getPositionX() + label->getContentSize().width + 10);
}

void showPresence(Widget* root, const std::string& label, int roleId) {
    constexpr Rgb kOnline{139, 231, 64}, kAway{242, 204, 148};
    const MyGroupModel* model = MyGroupModel::getInstance();
    const PlayerInfo* member = model->getPlayerInfoByUid(roleId);
    setText(root, label, model->getLastLoginTimeDes(roleId));
    // Somebody who is not in the member list gets an empty text in the away colour.
    root->need<Text>(label)->setTextColor(member && member->onlineflag ? kOnline : kAway);
}

void showPrizes(Widget* root, const std::vector<int>& itemIds) {
    // With two ids the third place gets null, and ids beyond the third are ignored.
    constexpr int kPlaces = 3;
    for (int i = 0; i < kPlaces; ++i)
        putIcon(root->need(format("Pnl_ShowItem%d", i + 1)),
                i < std::ssize(itemIds) ? createItemIcon({itemIds[i], -1}) : nullptr);
}

}  // namespace guild
