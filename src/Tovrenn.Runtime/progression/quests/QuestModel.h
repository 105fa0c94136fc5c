#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/ui/rewards/QuestReward.h"
#include "base/Time.h"

// The quests in the form that screens use: the list, the tooltip, the banner, and the popup of finished quests.

namespace Corvane {
class LoadingOperation;
class PopupSlot;
}  // namespace Corvane

namespace Korrund {

class ScreenContext;
struct AssetMap;

// Opens the page of a card or chest. Does nothing for other rewards.
void ShowRewardInfo(PopupSlot& slot, const ScreenContext& context, const QuestRewardData& reward);

struct QuestRowData {
    EntityId id = 0;
    std::string guid{};
    std::string descriptionId{}, headlineId{}, shortDescId{};  // ids in the table "quests"
    int objective = 0, progress = 0;
    SpritePtr icon{};
    Time endTime{};  // not set when it stays
    QuestRewardData rewardData{};
    bool isNew = false, rerollable = false;

    bool IsFinished() const { return progress >= objective; }
};

struct QuestListData {
    EntityId id = 0;
    std::string descriptionId{};
    std::vector<QuestRowData> quests{};
    Time endTime{};              // not set without a time limit
    bool globalEndTime = false;  // all quests of the list expire together
};

// Creates the screens' data from the player's document and the game's data. Each presenter has its own model, and must
// wait for its pictures:
//
//     for (const auto& loading : model_.Load()) AddDependantOperation(loading);
class QuestModel {
public:
    std::vector<std::shared_ptr<LoadingOperation>> Load();

    // Empty for a quest that is missing in the game's data or has no reward. In a list of hero quests, the picture is
    // the hero's. Only the list itself tells when the quest ends.
    std::optional<QuestRowData> Row(const QuestData& quest, EntityId listId = NoEntity) const;
    std::optional<QuestRowData> Row(const QuestData& quest, const QuestList& list) const;
    QuestListData List(const QuestList& list) const;

    SpritePtr HeroPortrait(const std::string& assetId) const;

    static QuestRowData Sample(EntityId questId, int progress);  // example data for fake presenters

private:
    std::shared_ptr<const AssetMap> questMap_, heroesMap_;
};

}  // namespace Korrund
