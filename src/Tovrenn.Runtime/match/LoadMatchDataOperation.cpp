/*
 * Loads what a match needs once its players are known. Update waits for the match, then adds one
 * compound operation built by GetDataOperations, and finishes when that and the content pools are
 * done. The list of assets joins those of the map, the event and each player, without duplicates.
 * A player's part takes skins into account: what a tower or hero skin replaces is removed from the
 * default content.
 */
#include "Tovrenn.Runtime/match/LoadMatchDataOperation.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Tovrenn.Content/AssetDependenciesResolver.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"

namespace Korrund {
namespace {

using Dependencies = std::vector<AssetDependency>;
using EAssetType = AssetDependency::EAssetType;

// Adds only dependencies whose content isn't in the list yet.
void AddNew(Dependencies& all, const Dependencies& more) {
    for (const AssetDependency& one : more) {
        // Compares with the growing list, so duplicates within `more` are dropped as well. The
        // entry that came first is the one that stays.
        const auto isSame = [&one](const AssetDependency& other) { return AssetDependencyComparer()(one, other); };
        if (std::ranges::none_of(all, isSame)) all.push_back(one);
    }
}

void Remove(Dependencies& all, EAssetType type, EntityId id) {
    std::erase_if(all, [=](const AssetDependency& one) { return one.assetType == type && one.id == id; });
}

void RemoveWhatSkinReplaces(Dependencies& ofHero, EntityId cardId, const GMatchSkin& skin) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
    // A skin without its own model replaces nothing here, even if it has effects of its own.
    if (!card || skin.assetId.empty()) return;
    Remove(ofHero, EAssetType::Unit, card->matchObj);
    const auto* hero = StaticDataManager::GetEntityComponent<GMatchObj>(card->matchObj);
    // The main skill is left out only when the skin brings effects of its own; otherwise the hero
    // still needs the default ones.
    if (hero && !skin.fxId.empty()) Remove(ofHero, EAssetType::Skill, hero->skillSlotMain);
}

}  // namespace

void LoadMatchDataOperation::Update() {
    if (!hasBegun_) {
        const MatchGame* match = MatchGame::Instance();
        // Update runs repeatedly, so returning here means trying again next time. In the lobby
        // state, one player isn't enough, since the cards of the second would be missing from the
        // list; in later states loading begins with whoever is there.
        if (!match || (MatchManager::MatchState() == EMatchState::Lobby && match->PlayerCount() < 2)) return;
        // Makes sure that the operations are added only once, although Update is called again
        // while they run.
        hasBegun_ = true;
        AddDependantOperation(std::make_shared<CompoundLoader>(CompoundLoader::Stages{GetDataOperations()}));
    }
    if (UpdateDependantOperations()) return;
    if (ContentPools::IsLoading()) return;  // templates may load more content
    SetProgress(1);
    SetDone();
}

std::vector<std::shared_ptr<LoadingOperation>> LoadMatchDataOperation::GetDataOperations() {
    const MatchGame& match = *MatchGame::Instance();
    Dependencies dependencies;
    AddNew(dependencies, AssetDependenciesResolver::GetMatchMapAssetDependencies(match.Data.mapId));
    AddNew(dependencies, AssetDependenciesResolver::GetEventAssetDependencies(match.Data.eventId));
    // Two players with the same card share its assets, so AddNew lists them once.
    for (const MatchPlayer* player : match.GetPlayers()) AddNew(dependencies, GetPlayerAssetDependencies(*player));

    std::vector<std::shared_ptr<LoadingOperation>> operations;
    // Cards whose placement type is already registered give null and add no operation.
    for (const EntityId card : GetPlayersCards(match.GetPlayers()))
        if (auto loading = LoadPlacementType(card)) operations.push_back(std::move(loading));
    // Heroes load the effects of their mastery only when they appear. Constructing the prefabs here preloads them.
    operations.push_back(
        ContentInstancier::GetPrefabMap("visual_rewards", [](const std::shared_ptr<const PrefabMap>& map) {
            if (!map) return;
            for (const PrefabMap::ItemConfig& item : map->items) Prefab{item.prefab};
        }));
    std::ranges::move(ContentInstancier::PreloadAssets(dependencies), std::back_inserter(operations));
    return operations;
}

std::shared_ptr<LoadingOperation> LoadMatchDataOperation::LoadPlacementType(EntityId card) {
    const auto* item = StaticDataManager::GetEntityComponent<GItem>(card);
    if (!item || MatchCardData::HasPlacementType(item->assetId)) return nullptr;
    // The callback holds its own copy of the asset id, because it can run after this function has
    // returned. Without a description nothing is registered, so a later call tries again.
    return ContentInstancier::GetCardDescription(
        item->assetId, [assetId = item->assetId](const std::shared_ptr<const CardDescription>& description) {
            if (description) MatchCardData::RegisterPlacementType(assetId, description->placementType);
        });
}

// The result may hold duplicates, for instance when two cards share an asset; GetDataOperations
// removes them through AddNew.
Dependencies LoadMatchDataOperation::GetPlayerAssetDependencies(const MatchPlayer& player) {
    const MatchPlayerData& data = player.data;
    Dependencies all;

    const EntityId sideTower = StaticDataManager::SideTower(static_cast<int>(data.level));
    Dependencies ofTowers = AssetDependenciesResolver::GetMatchObjAssetDepedencies(sideTower, 2);
    if (const auto* towerSkin = StaticDataManager::GetEntityComponent<GItem>(data.towerId)) {
        all.push_back({data.towerId, towerSkin->assetId, EAssetType::Unit, 1});
        // Only the default tower's model is removed, found by its asset name. Its other
        // dependencies, such as effects, are kept because the skin replaces just the model.
        if (const auto* tower = StaticDataManager::GetEntityComponent<GMatchEntity>(sideTower))
            std::erase_if(ofTowers, [tower](const AssetDependency& one) {
                return one.assetType == EAssetType::Unit && one.assetId == tower->sceneAssetId;
            });
    }

    // The model and the effects of a skin are separate entries, and a skin may have just one of
    // them.
    const auto* skin = StaticDataManager::GetEntityComponent<GMatchSkin>(data.skinId);
    if (skin && !skin->assetId.empty()) all.push_back({data.skinId, skin->assetId, EAssetType::Unit, 1});
    if (skin && !skin->fxId.empty()) all.push_back({data.skinId, skin->fxId, EAssetType::Skill, 1});

    // The loop variable must stay a reference: the address comparison below finds the first entry
    // of the pool, the hero, and a copy would never match.
    for (const EntityId& card : data.cardPool) {
        Dependencies ofCard = AssetDependenciesResolver::GetCardAssetDependencies(card);
        if (skin && &card == &data.cardPool.front()) RemoveWhatSkinReplaces(ofCard, card, *skin);
        all.insert(all.end(), ofCard.begin(), ofCard.end());
    }
    all.insert(all.end(), ofTowers.begin(), ofTowers.end());
    return all;
}

// Keeps the order in which cards are first seen: pools of 1, 2 and 2, 3 give 1, 2, 3.
std::vector<EntityId> LoadMatchDataOperation::GetPlayersCards(const std::vector<MatchPlayer*>& players) {
    std::vector<EntityId> cards;
    for (const MatchPlayer* player : players)
        for (const EntityId card : player->data.cardPool)
            if (!std::ranges::count(cards, card)) cards.push_back(card);
    return cards;
}

std::string LoadMatchDataOperation::ToString() const {
    const MatchGame* match = MatchGame::Instance();
    // Shows 0 players while there is no match, so it can be called before loading has begun.
    return "LoadMatchDataOperation Players:" + std::to_string(match ? match->PlayerCount() : 0) + " " +
           LoadingOperation::ToString();
}

}  // namespace Korrund
