/*
 * Data records for quests and the lists that group them. Quests, items and heroes are referred to
 * by id, so no record owns another quest; rewards and list rows are stored by value. The FIELDS
 * line of a record names each member again, so a change to a member has to be made in both places.
 */
#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

struct GQuestReward {
    int amount = 0;
    EntityId item = 0;

    FIELDS(GQuestReward, amount, item)
};

struct GQuest : GData {
    std::string description;
    int actionCount = 0;
    EntityId action = 0;
    float duration = 0;  // seconds; 0: no limit
    EntityId next = 0;
    std::vector<GQuestReward> rewards;

    FIELDS_FROM(GQuest, GData, description, actionCount, action, duration, next, rewards)
};

// Has its own amount and item besides the inherited rewards; filling one leaves the other as it
// was.
struct GConditionalRewardQuest : GQuest {
    float maxAccountDuration = 0;
    int amount = 0;
    EntityId item = 0;

    FIELDS_FROM(GConditionalRewardQuest, GQuest, maxAccountDuration, amount, item)
};

struct QuestEntry {
    EntityId Quest = 0;

    FIELDS(QuestEntry, Quest)
};

struct HeroQuestEntry {
    EntityId quest = 0;

    FIELDS(HeroQuestEntry, quest)
};

struct HeroQuestList {
    std::vector<HeroQuestEntry> quests;
    EntityId hero = 0;

    FIELDS(HeroQuestList, quests, hero)
};

struct GQuestList : GData {
    int activeQuests = 0;
    std::vector<QuestEntry> linearQuests;
    std::vector<QuestEntry> conditionalQuests;
    std::vector<QuestEntry> initialQuests;
    std::vector<HeroQuestList> heroQuests;
    bool refreshAllQuest = false;
    double cooldown = 0;
    double freeSkipCooldown = 0;
    int priceSkipCooldown = 0;
    std::string assetId;

    FIELDS_FROM(GQuestList, GData, activeQuests, linearQuests, conditionalQuests, initialQuests, heroQuests,
                refreshAllQuest, cooldown, freeSkipCooldown, priceSkipCooldown, assetId)
};

}  // namespace Korrund
