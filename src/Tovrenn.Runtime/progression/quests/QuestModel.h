#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/Enum.h"
#include "base/Time.h"

// Quests as screens show them: the list, the tooltip, the banner and the popup of a finished one all take these.

namespace Corvane {
class LoadingOperation;
class PopupSlot;
}  // namespace Corvane

namespace Korrund {

class ScreenContext;
struct AssetMap;
struct RewardTileData;

ENUM(EQuestReward, gold, gems, card, chest, token, htoken)

struct QuestRewardData {
    EQuestReward type{};
    EntityId staticId = 0;
    std::string assetId{};
    int quantity = 0;
    int possessQuantity = 0, nextLevelQuantity = 1;  // copies of a card

    static std::optional<QuestRewardData> OfQuest(EntityId questId);  // its first reward; none when that is no item
    int Tokens() const { return type == EQuestReward::token ? quantity : 0; }
    RewardTileData Tile() const;  // an empty one for tokens
};

// All about a card or a chest; of other rewards there is nothing to tell.
void ShowRewardInfo(Corvane::PopupSlot& slot, const ScreenContext& context, const QuestRewardData& reward);

struct QuestRowData {
    EntityId id = 0;
    std::string guid{};
    std::string descriptionId{}, headlineId{}, shortDescId{};  // in the table "quests"
    int objective = 0, progress = 0;
    Corvane::SpritePtr icon{};
    Corvane::Time endTime{};  // or no time
    QuestRewardData rewardData{};
    bool isNew = false, rerollable = false;

    bool IsFinished() const { return progress >= objective; }
};

struct QuestListData {
    EntityId id = 0;
    std::string descriptionId{};
    std::vector<QuestRowData> quests{};
    Corvane::Time endTime{};     // or no time
    bool globalEndTime = false;  // all of its quests end together
};

// Makes them from the player's document and the game's data. A presenter has one, and waits for its pictures:
//
//     for (const auto& loading : model_.Load()) AddDependantOperation(loading);
class QuestModel {
public:
    std::vector<std::shared_ptr<Corvane::LoadingOperation>> Load();

    // None for a quest that the game's data doesn't have, or that brings nothing. In a list of heroes' quests, its
    // picture is the hero's.
    std::optional<QuestRowData> Row(const QuestData& quest, EntityId listId = NoEntity) const;
    QuestListData List(const QuestList& list) const;

    Corvane::SpritePtr HeroPortrait(const std::string& assetId) const;

    static QuestRowData Sample(EntityId questId, int progress);  // for fake presenters

private:
    std::shared_ptr<const AssetMap> questMap_, heroesMap_;
};

}  // namespace Korrund
