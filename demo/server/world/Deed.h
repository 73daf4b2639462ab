/// Something that a player did. Its module tells of it (`Role::did`); tasks and events listen
/// (`Module::onDeed`), and neither knows the other.
#pragma once

struct Deed {
    /// Beside each: what its subject is, and its amount where that is not "how many times".
    enum Kind {
        // Told by the world itself.
        LoggedIn,
        Spent,         ///< the good's id; how much
        Gained,        ///< the good's id; how much
        ReachedLevel,  ///< the protagonist's new level; by how many he rose
        GotMail,       ///< the letter's id

        WonStage,       ///< the stage; sweeps count
        FoughtDungeon,  ///< the stage
        FoughtBoss,     ///< the boss
        FoughtArena,    ///< the rank afterwards
        WonArena,       ///< the rank afterwards
        Plundered,
        WonTowerFloor,  ///< the floor
        WonTrialFloor,  ///< the floor
        WalkedMaze,

        Recharged,  ///< the offer; the gold paid for
        DrewCard,   ///< kGold or kCoin, by the kind of draw
        OpenedBox,
        BoughtInShop,  ///< the good's id
        BoughtStamina,
        BoughtEnergy,
        Prayed,
        UsedItem,  ///< the item's template

        FedHero,                ///< the hero's template
        AdvancedHero,           ///< the hero's template
        RaisedHeroStar,         ///< the hero's template
        StrengthenedEquipment,  ///< the level reached
        AdvancedEquipment,      ///< the new template
        TemperedEquipment,      ///< the level reached
        Refined,
        WashedArtifact,
        LitStar,
        RaisedTactic,
        TiedFate,

        GaveGift,  ///< to a hero: his template
        PlayedWithHero,
        MadeFriend,
        SentFriendGift,
        JoinedGuild,
        Donated,
        Chatted,
        SignedIn,
    };

    Kind kind;
    int subject = 0;
    int amount = 1;
};
