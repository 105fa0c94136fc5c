#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// Interprets the player's quests. Servers and screens both use it.

namespace Korrund {

struct GQuestList;
struct PlayerDoc;

// The quests of these two lists have screens of their own, and aren't shown or counted elsewhere.
inline constexpr EntityId StarRoadListId = 2753685019, InviteFriendsListId = 2571536064;
constexpr bool IsSpecialQuestList(EntityId list) {
    return list == StarRoadListId || list == InviteFriendsListId;
}

std::vector<QuestData> QuestsOf(const QuestList& list);  // conditional quests first, then linear ones

struct FoundQuest {
    const QuestList* list = nullptr;
    const QuestData* quest = nullptr;
    explicit operator bool() const { return quest; }
};
FoundQuest FindQuest(std::span<const QuestList> lists, std::string_view guid);

bool IsFinished(const QuestData& quest);
Time EndOf(const QuestData& quest);  // of its own time limit; empty without one
// When the quest is replaced. Empty when it stays: it has no time limit, or is finished.
Time EndOf(const QuestList& list, const QuestData& quest);
EntityId HeroOfQuest(const GQuestList& list, EntityId questId);  // NoEntity unless the quest belongs to a hero

Time NextFreeReroll(const PlayerDoc& player);

}  // namespace Korrund
