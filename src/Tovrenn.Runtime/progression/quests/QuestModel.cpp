/*
 * Joins the player's quests with the game's static data into plain rows and lists that screens can
 * show. A row takes its texts, objective and reward from the static data and its progress from the
 * player's record; the list adds the ending time and whether the quest can be rerolled. The
 * pictures come from two asset maps that Load fills later, so a row built before that lacks them.
 */
#include "Tovrenn.Runtime/progression/quests/QuestModel.h"

#include <algorithm>

#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/ui/PictureIn.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void ShowRewardInfo(PopupSlot& slot, const ScreenContext& context, const QuestRewardData& reward) {
    if (reward.type == EQuestReward::card) ShowCardInfo(slot, context, reward.staticId);
    if (reward.type == EQuestReward::chest) ShowChestInfo(slot, context, reward.staticId);
}

std::vector<std::shared_ptr<LoadingOperation>> QuestModel::Load() {
    // The callbacks write into this model through `this`, so it must stay in place while they can
    // still run.
    return {ContentInstancier::GetAssetMap<AssetMap>("quests", [this](const auto& map) { questMap_ = map; }),
            ContentInstancier::GetAssetMap<AssetMap>("heroes", [this](const auto& map) { heroesMap_ = map; })};
}

SpritePtr QuestModel::HeroPortrait(const std::string& assetId) const {
    return PictureIn(heroesMap_, assetId);
}

std::optional<QuestRowData> QuestModel::Row(const QuestData& quest, EntityId listId) const {
    // Checked first because the rules are dereferenced right after it: a quest unknown to the
    // static data has to drop out here.
    const std::optional<QuestRewardData> reward = QuestRewardData::OfQuest(quest.id);
    if (!reward) return std::nullopt;
    const GQuest& rules = *StaticDataManager::GetEntityComponent<GQuest>(quest.id);
    const AssetMap::ItemConfig* entry = questMap_ ? questMap_->GetItemConfig(rules.description) : nullptr;
    // The entry's id is the stem of all three text ids: "quest_play" gives "quest_play_desc",
    // "quest_play_head" and "quest_play_short". Without a map or an entry, the description from
    // the rules is the stem.
    const std::string& texts = entry ? entry->id : rules.description;
    QuestRowData row{.id = quest.id,
                     .guid = quest.guid,
                     .descriptionId = texts + "_desc",
                     .headlineId = texts + "_head",
                     .shortDescId = texts + "_short",
                     .objective = rules.actionCount,
                     .progress = quest.progress,
                     .icon = entry ? entry->Picture() : nullptr,
                     .rewardData = *reward};

    const auto* list = StaticDataManager::GetEntityComponent<GQuestList>(listId);
    if (list && list->assetId == "heroes") {
        const auto* hero = StaticDataManager::GetEntityComponent<GItem>(HeroOfQuest(*list, quest.id));
        // Replaces the quest's own picture even when no hero is found; the row then has no icon.
        row.icon = hero ? HeroPortrait(hero->assetId) : nullptr;
    }
    return row;
}

std::optional<QuestRowData> QuestModel::Row(const QuestData& quest, const QuestList& list) const {
    std::optional<QuestRowData> row = Row(quest, list.id);
    if (row) row->endTime = EndOf(list, quest);
    return row;
}

QuestListData QuestModel::List(const QuestList& list) const {
    QuestListData data{.id = list.id};
    const auto* rules = StaticDataManager::GetEntityComponent<GQuestList>(list.id);
    // A list without static data keeps its id but gets no name, quests or timer.
    if (!rules) return data;
    data.descriptionId = rules->assetId + "_name";
    data.globalEndTime = rules->refreshAllQuest;

    const std::vector<QuestData> quests = QuestsOf(list);
    // The index counts the player's quests, not the rows, so a skipped quest doesn't shift the
    // others. This needs QuestsOf to put the conditional quests first: with two of them, indexes 0
    // and 1 can be rerolled and index 2 can't.
    for (std::size_t i = 0; i < quests.size(); i++)
        if (const std::optional<QuestRowData> row = Row(quests[i], list))
            data.quests.emplace_back(*row).rerollable = i < list.conditional.size();

    // The list's timer shows when the next quest arrives or the first one expires.
    if (data.globalEndTime || std::ssize(quests) < rules->activeQuests) {
        // With 3 active quests allowed and 2 present, a place is free, so the timer shows the
        // list's next time. Quests that got no row still count as present.
        data.endTime = Time::FromSeconds(list.next.epoch_time);
    } else {
        // Finds the earliest end and ignores rows without one: of unset, 500 and 300, the result
        // is 300. If no row has an end, the timer stays unset.
        for (const QuestRowData& row : data.quests)
            if (row.endTime != Time() && (data.endTime == Time() || row.endTime < data.endTime))
                data.endTime = row.endTime;
    }
    return data;
}

// Uses a model without loaded maps, which is why the icon is set by hand. The quest must exist in
// the static data and have a reward, or value() throws.
QuestRowData QuestModel::Sample(EntityId questId, int progress) {
    const QuestData quest{std::to_string(questId), questId, progress, {PluginManager::ServerTime().Seconds() - 4000}};
    QuestRowData row = QuestModel().Row(quest).value();
    row.endTime = EndOf(quest);
    row.icon = Pictures::Find("art/crossed-swords");
    return row;
}

}  // namespace Korrund
