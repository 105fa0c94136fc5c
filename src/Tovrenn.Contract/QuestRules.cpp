/*
 * Reads quest state against the static quest rules and changes nothing. Progress and start times
 * come from the player's quests, while target counts, durations and refresh settings are looked up
 * by id in StaticDataManager. A quest whose rules aren't found counts as unfinished.
 */
#include "Tovrenn.Contract/QuestRules.h"

#include <algorithm>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

std::vector<QuestData> QuestsOf(const QuestList& list) {
    std::vector<QuestData> quests = list.conditional;
    quests.insert(quests.end(), list.linear.quests.begin(), list.linear.quests.end());
    return quests;
}

// The result points into `lists`, so it is void once those vectors change or go away.
FoundQuest FindQuest(std::span<const QuestList> lists, std::string_view guid) {
    for (const QuestList& list : lists)
        for (const std::vector<QuestData>* quests : {&list.conditional, &list.linear.quests})
            if (const auto quest = std::ranges::find(*quests, guid, &QuestData::guid); quest != quests->end())
                return {&list, &*quest};
    return {};
}

bool IsFinished(const QuestData& quest) {
    const auto* rules = StaticDataManager::GetEntityComponent<GQuest>(quest.id);
    return rules && quest.progress >= rules->actionCount;
}

Time EndOf(const QuestData& quest) {
    const auto* rules = StaticDataManager::GetEntityComponent<GQuest>(quest.id);
    if (!rules || rules->duration <= 0) return {};
    // A start at 1000 with a duration of 3600 ends at 4600.
    return Time::FromSeconds(quest.time.epoch_time).AddSeconds(rules->duration);
}

Time EndOf(const QuestList& list, const QuestData& quest) {
    // Checked before the list's refresh, so a finished quest has no end even in a list that
    // replaces all quests at once.
    if (IsFinished(quest)) return {};
    const auto* rules = StaticDataManager::GetEntityComponent<GQuestList>(list.id);
    return rules && rules->refreshAllQuest ? Time::FromSeconds(list.next.epoch_time) : EndOf(quest);
}

EntityId HeroOfQuest(const GQuestList& list, EntityId questId) {
    for (const HeroQuestList& entry : list.heroQuests)
        if (std::ranges::count(entry.quests, questId, &HeroQuestEntry::quest) > 0) return entry.hero;
    return NoEntity;
}

Time NextFreeReroll(const PlayerDoc& player) {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    const Time last{static_cast<std::int64_t>(player.questskip)};
    // Without economy data the time of the last skip itself is returned.
    return last.AddSeconds(economy ? economy->questSkipCooldown : 0);
}

}  // namespace Korrund
