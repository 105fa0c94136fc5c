#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "Engine/Drawing/Sprite.h"
#include "base/Fields.h"
#include "base/Time.h"

// The player's data as the lobby shows it and the device stores it.

struct DllMetaPlayerData;
struct DllMetaRewardsData;

namespace Korrund {

struct MetaPlayerData {
    std::string loginId, playerId, name, avatar, web3avatar, country;
    std::uint64_t owner = 0;
    std::uint32_t level = 0, xp = 0, gold = 0, gems = 0, heroTokens = 0, medals = 0, maxmedals = 0, stars = 0;
    std::uint32_t prevLevelXp = 0, nextLevelXp = 0;  // total experience at both ends; 0: no next level
    std::uint32_t initId = 0, leagueId = 0, towerId = 0;
    bool isViolent = false;  // the server objects to the name
    FIELDS(MetaPlayerData, loginId, playerId, name, avatar, web3avatar, country, owner, level, xp, gold, gems,
           heroTokens, medals, maxmedals, stars, prevLevelXp, nextLevelXp, initId, leagueId, towerId, isViolent)

    static MetaPlayerData Of(const DllMetaPlayerData& native);  // from the document; without hero tokens
    std::string Avatar() const;
};

// One chest slot.
struct MetaReward {
    std::string assetId;  // asset id of the chest; empty when the slot is
    std::uint64_t staticId = 0;
    std::uint64_t creationDate = 0;  // milliseconds since 1970 UTC, when the unlocking began
    float consumeCooldown = 0;       // duration of the unlocking in seconds
    bool isLocked = false, isPremium = false;
    std::uint32_t consumeGems = 0;  // price for opening it at once
    bool displayed = false;         // the lobby has shown the chest's arrival
    std::int32_t queueOrder = -1;   // position in the queue for unlocking
    FIELDS(MetaReward, assetId, staticId, creationDate, consumeCooldown, isLocked, isPremium, consumeGems, displayed,
           queueOrder)

    Time Eta() const;            // time at which it is unlocked
    double SecondsLeft() const;  // seconds until then, by the servers' clock
    bool IsEmpty() const { return assetId.empty(); }
    bool IsUnlocking() const;
    bool IsReady() const { return !IsEmpty() && !isLocked && !IsUnlocking(); }
};

// The chest slots: four of the lobby, the free chest, the star chest.
struct MetaRewardsData {
    using Reward = MetaReward;
    static constexpr int FreeChest = 4, StarChest = 5;

    std::array<Reward, 6> rewards;
    FIELDS(MetaRewardsData, rewards)

    static MetaRewardsData Of(const DllMetaRewardsData& native);
    std::span<const Reward> ChestSlots() const { return std::span(rewards).first(FreeChest); }  // the lobby's four
    bool IsASlotUnlocking() const;  // one of ChestSlots() is being unlocked
};

// The quest that the lobby shows. The device doesn't store its picture and times.
struct TopQuestData {
    struct Quest {
        std::uint64_t id = 0;
        std::string guid;
        std::int32_t maxProgress = 0, progress = 0;
        SpritePtr icon;
        Time endTime;
        FIELDS(Quest, id, guid, maxProgress, progress)
    };
    Time newQuestTime;  // time of the next quest, while there is none
    Quest questData;
    FIELDS(TopQuestData, questData)
};

}  // namespace Korrund
