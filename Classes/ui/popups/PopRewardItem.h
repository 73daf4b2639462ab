/// One entry of the reward popup: so much of a currency, or so many of an item.
#pragma once

#include <string>

#include "Utils/ItemCount.h"

class UIToolHeader;

class PopRewardItem {
public:
    enum Type {
        Coin,
        Gold,
        Exp,
        Tool,
        Power,
        BanGong,
        PvpScore,
        TrialScore,
        VipExp,
        HunTian,
        JiuZhuan,
        CuiLian,
        CangBao,
        FriendShip
    };

    PopRewardItem(Type type, int count, int id = -1) : mType(type), mCount(count), mId(id) {}
    /// A currency by its item id, else the item.
    static PopRewardItem fromItem(ItemCount item);

    Type getType() const { return mType; }
    int getCount() const { return mCount; }
    /// Of an item or a treasure map; else -1.
    int getId() const { return mId; }
    /// The name of its small icon.
    std::string getResId() const;
    std::string getName() const;
    /// With its count; an empty frame for an item that the tables don't know.
    UIToolHeader* createIcon() const;

private:
    Type mType;
    int mCount;
    int mId;
};

// The kinds by name: `PopRewardItem_Gold(50)`, `PopRewardItem_Tool(3, itemId)`.
template <PopRewardItem::Type kind>
struct PopRewardAmount : PopRewardItem {
    explicit PopRewardAmount(int count) : PopRewardItem(kind, count) {}
};
template <PopRewardItem::Type kind>
struct PopRewardThing : PopRewardItem {
    PopRewardThing(int count, int id) : PopRewardItem(kind, count, id) {}
};
using PopRewardItem_Coin = PopRewardAmount<PopRewardItem::Coin>;
using PopRewardItem_Gold = PopRewardAmount<PopRewardItem::Gold>;
using PopRewardItem_Exp = PopRewardAmount<PopRewardItem::Exp>;
using PopRewardItem_Power = PopRewardAmount<PopRewardItem::Power>;
using PopRewardItem_BanGong = PopRewardAmount<PopRewardItem::BanGong>;
using PopRewardItem_PvpScore = PopRewardAmount<PopRewardItem::PvpScore>;
using PopRewardItem_TrialScore = PopRewardAmount<PopRewardItem::TrialScore>;
using PopRewardItem_VipExp = PopRewardAmount<PopRewardItem::VipExp>;
using PopRewardItem_HunTian = PopRewardAmount<PopRewardItem::HunTian>;
using PopRewardItem_JiuZhuan = PopRewardAmount<PopRewardItem::JiuZhuan>;
using PopRewardItem_CuiLian = PopRewardAmount<PopRewardItem::CuiLian>;
using PopRewardItem_FriendShip = PopRewardAmount<PopRewardItem::FriendShip>;
using PopRewardItem_Tool = PopRewardThing<PopRewardItem::Tool>;
using PopRewardItem_CangBao = PopRewardThing<PopRewardItem::CangBao>;
