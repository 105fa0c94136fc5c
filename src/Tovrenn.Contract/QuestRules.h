#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// What front end and servers must read alike from the player's quests.

namespace Korrund {

struct GQuestList;
struct PlayerDoc;

// These two lists have screens of their own: no other shows or counts their quests.
inline constexpr EntityId StarRoadListId = 2753685019, InviteFriendsListId = 2571536064;
constexpr bool IsSpecialQuestList(EntityId list) {
    return list == StarRoadListId || list == InviteFriendsListId;
}

std::vector<QuestData> QuestsOf(const QuestList& list);  // the conditional ones, then the linear ones

struct FoundQuest {
    const QuestList* list = nullptr;
    const QuestData* quest = nullptr;
    explicit operator bool() const { return quest; }
};
FoundQuest FindQuest(std::span<const QuestList> lists, std::string_view guid);

bool IsFinished(const QuestData& quest);
Corvane::Time EndOf(const QuestData& quest);                     // no time when it has no limit
EntityId HeroOfQuest(const GQuestList& list, EntityId questId);  // NoEntity when it is no hero's

Corvane::Time NextFreeReroll(const PlayerDoc& player);

}  // namespace Korrund
