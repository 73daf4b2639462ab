/// What several of the guild's screens show alike.
#pragma once

#include <string>
#include <vector>

namespace engine {
class Picture;
class Widget;
}  // namespace engine

namespace guild {

/// Fits the picture into the holder, in place of what that held. An empty path only empties it, and gives null.
engine::Picture* putPicture(engine::Widget* holder, const std::string& path);
/// The same for a row of "Emblem.d".
engine::Picture* putEmblem(engine::Widget* holder, int emblemId);
/// Into "Pnl_HeadIcon"; with a level when that is 1 or more.
void putHead(engine::Widget* root, int petResId, int level = 0);
/// "Img_VIP".
void showVipBadge(engine::Widget* root, int vipLevel);
/// "Lab_GangName", and "Lab_GangLevel" right behind it.
void showNameAndLevel(engine::Widget* root, const std::string& name, const std::string& level);
/// Green for a member who is online.
void showPresence(engine::Widget* root, const std::string& label, int roleId);
/// Into "Pnl_ShowItem1" to "Pnl_ShowItem3", without counts.
void showPrizes(engine::Widget* root, const std::vector<int>& itemIds);

constexpr char kRedDot[] = "mail_flg";

}  // namespace guild
