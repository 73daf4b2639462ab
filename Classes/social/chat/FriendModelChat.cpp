// The half of FriendModel that keeps the chat's lines and the notices.

#include <algorithm>
#include <cmath>

#include "Utils/DisplayConstants.h"
#include "Utils/Format.h"
#include "Utils/TimeUtils.h"
#include "core/LocalTimer.h"
#include "core/MainModel.h"
#include "core/TextNumbers.h"
#include "engine/base/Utf8.h"
#include "engine/draw/Font.h"
#include "engine/ui/Picture.h"
#include "social/friends/FriendModel.h"
#include "ui/text/PlainText.h"

namespace {

// For each channel; the oldest line goes when another comes in.
constexpr size_t kLinesKept = 31;
constexpr int kLineHeight = 35;
// In characters: far more than an honest server sends.
constexpr size_t kLongestName = 16, kLongestMessage = 200, kLongestTime = 24, kLongestNotice = 400;
constexpr int kHighestVip = 16;
constexpr char kIcons[] = "Image/UILiaotian/icon/";

// Adds up the advance of each character, scaled by the chat's font size. Characters are counted,
// not bytes, so a Chinese one is measured once.
float widthOf(const std::string& text) {
    engine::Font& font = engine::Font::get(kCommonFont);
    float width = 0;
    for (char32_t character : engine::charactersOf(text))
        width += font.getAdvance(character) * FriendModel::kChatFontSize;
    return width;
}

}  // namespace

size_t FriendModel::channelOf(int type) {
    // The index into mChannels: 0 for world, 1 for private, 2 for guild and anything else. This
    // differs from the order of the enum and of the window's tabs.
    return type == kChatWorld ? 0 : type == kChatPrivate ? 1 : 2;
}

void FriendModel::addPublicChatMessage(const CHAT_CONTENT& said) {
    storeChatMessage(kChatWorld, said);
}

void FriendModel::addPrivateChatMessage(const CHAT_CONTENT& said) {
    storeChatMessage(kChatPrivate, said);
}

void FriendModel::addGroupChatMessage(const CHAT_CONTENT& said) {
    storeChatMessage(kChatGuild, said);
}

// The channel says where the line is kept, line.type how it is labelled and coloured. They differ
// when a guild line is stored in the world channel.
void FriendModel::storeChatMessage(int channel, CHAT_CONTENT line) {
    // The steps build on each other: the limits apply to the raw fields, then the sender is put in
    // front, and only the finished text is measured.
    line.time = plainText(line.time, kLongestTime);
    line.name = plainText(line.name, kLongestName);
    line.text = plainText(line.text, kLongestMessage);
    if (line.type != kChatSystem && line.type != kChatNotice)
        line.text = (isOwnLine(line) ? kTextMe : line.name) + kTextColon + line.text;
    line.height = getChatMessageDisHeight(line, line.firstLineBytes);
    line.isRead = false;

    Lines& lines = mChannels[channelOf(channel)];
    // One line leaves before one enters, so testing for equality is enough to hold the channel at
    // 31.
    if (lines.size() == kLinesKept) lines.pop_front();
    lines.push_back(std::move(line));
}

// The chat window takes an unread line as one that has no row yet, so call this only after the
// rows have been made.
void FriendModel::markChatMessagesRead(int type) {
    for (CHAT_CONTENT& line : mChannels[channelOf(type)])
        line.isRead = true;
}

bool FriendModel::getHavePrivateChatMessagesNotRead() const {
    // all_of is true for an empty channel, so no lines means nothing unread.
    return !std::ranges::all_of(getChatMessagesByType(kChatPrivate), &CHAT_CONTENT::isRead);
}

// Lines may have been stored under another width, so their heights and first line lengths are
// worked out again.
void FriendModel::setchatMessageDisWidth(float width) {
    mChatMessageDisWidth = width;
    for (Lines& lines : mChannels)
        for (CHAT_CONTENT& line : lines)
            line.height = getChatMessageDisHeight(line, line.firstLineBytes);
}

// Estimates the height from the space that the time and icons leave on the first line. With a
// width of 500, a space of 400 and a text 950 wide, 550 remain; that is 1.1 further lines, rounded
// up to 2, so the height is 3 × 35 = 105.
int FriendModel::getChatMessageDisHeight(const CHAT_CONTENT& line, int& firstLineBytes) const {
    float head = widthOf(getCurTime(line.time) + " ");
    for (const std::string& icon : getChatIcons(line))
        head += engine::Picture::create(icon)->getContentSize().width;
    const float space = std::trunc(mChatMessageDisWidth - head);

    size_t bytes = 0;
    // Counts each character as one font size wide and stops before the space is full: at size 20
    // and space 100, four fit. ASCII takes one byte and others are taken as three, so the sum can
    // overshoot the end and is cut back below.
    for (int count = 1; bytes < line.text.size() && count * kChatFontSize < space; ++count)
        bytes += line.text[bytes] >= 1 && line.text[bytes] <= 126 ? 1 : 3;
    firstLineBytes = static_cast<int>(std::min(bytes, line.text.size()));

    const float beyond = std::max(widthOf(line.text + "%") - space, 0.f);
    // The lower bound of 1 keeps the division defined while the width is 0.
    return kLineHeight * (1 + static_cast<int>(std::ceil(beyond / std::max(mChatMessageDisWidth, 1.f))));
}

void FriendModel::addSysNotice(SysNotice notice) {
    const std::tm now = getNowTime();
    notice.timeText = format("%d-%d-%d %d:%d", now.tm_year, now.tm_mon, now.tm_mday, now.tm_hour, now.tm_min);
    notice.content = plainText(notice.content, kLongestNotice);
    notice.serial = ++mLastSerial;
    mNotices.push_back(std::move(notice));
}

// Gives the same front notice again until its rolls are used up, then the next one. The pointer
// leads into mNotices, so take what you need before the list changes.
const SysNotice* FriendModel::getNextSysNotice() {
    const int now = LocalTimer::getInstance()->getCurServerTime();
    std::erase_if(mNotices, [now](const SysNotice& notice) {
        return notice.repMinute < 1 || now < notice.starttime || now > notice.endtime;
    });
    return mNotices.empty() ? nullptr : &mNotices.front();
}

void FriendModel::countSysNoticeRoll(int serial) {
    // The search goes by serial, and a notice that has left the list meanwhile is simply ignored.
    const auto notice = std::ranges::find(mNotices, serial, &SysNotice::serial);
    if (notice != mNotices.end()) --notice->repMinute;
}

bool FriendModel::isOwnLine(const CHAT_CONTENT& line) {
    // A notice's id is no role's, even when the numbers are the same.
    return line.type != kChatNotice && line.id == MainModel::getInstance()->getMainParam().id;
}

std::vector<std::string> FriendModel::getChatIcons(const CHAT_CONTENT& line) {
    if (isOwnLine(line)) return {};
    // Relies on kChatSystem and kChatNotice being the last enumerators. These lines have no sender
    // with a VIP level, so they get the type icon alone.
    if (line.type >= kChatSystem) return {getChatTypeIcon(line.type)};
    return {getChatTypeIcon(line.type), getChatVipIcon(line.vip)};
}

engine::Rgb FriendModel::getChatContentColor(int type) {
    if (type >= kChatWorld && type <= kChatPrivate) return {54, 209, 91};
    if (type == kChatSystem || type == kChatNotice) return {253, 253, 77};
    return {245, 239, 217};
}

std::string FriendModel::getChatTypeIcon(int type) {
    const std::string folder = kIcons;
    switch (type) {
        case kChatGuild:
            return folder + "img_shanzhai.png";
        case kChatPrivate:
            return folder + "img_siliao.png";
        case kChatSystem:
        case kChatNotice:
            return folder + "img_xitong.png";
        default:
            return folder + "img_zonghe.png";
    }
}

std::string FriendModel::getChatVipIcon(int vip) {
    // A level outside 0 to 16 falls back to picture 0, so 17 gives img_vip_0.png.
    return format("%simg_vip_%d.png", kIcons, vip >= 0 && vip <= kHighestVip ? vip : 0);
}

std::string FriendModel::getCurTime(const std::string& dateAndTime) {
    const size_t blank = dateAndTime.find(' ');
    // Gives what follows the first blank. Without a blank, or with one at the very start, the
    // result is empty.
    return blank == 0 || blank == std::string::npos ? "" : dateAndTime.substr(blank + 1);
}

bool FriendModel::getCurTime(const std::string& dateAndTime, int& year, int& month, int& day) {
    // The fields are read at fixed places, so month and day need two digits each. On false the
    // three outputs are left untouched.
    if (dateAndTime.size() < 10) return false;
    year = leadingInt(dateAndTime.substr(0, 4));
    month = leadingInt(dateAndTime.substr(5, 2));
    day = leadingInt(dateAndTime.substr(8, 2));
    return true;
}

int FriendModel::cmpTime(const std::tm* a, const std::tm* b) {
    // A rough count of days from a to b, positive when b is later. Years count 365 and months 30,
    // so a year and two months give 425.
    return (b->tm_year - a->tm_year) * 365 + (b->tm_mon - a->tm_mon) * 30 + (b->tm_mday - a->tm_mday);
}
