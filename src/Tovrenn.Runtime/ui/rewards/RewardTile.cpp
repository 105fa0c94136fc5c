/*
 * Displays one reward by switching a selector to its type and loading the picture that belongs to
 * this type. SetReward stores the data and must come first: SetCopies, Collect and CheckPlayEmote
 * all read the stored reward. Chests and mapped pictures arrive through callbacks, so the tile
 * keeps the ready state and the running map operation as members. Collect flies cards into the
 * gauge that SetCopies has made visible.
 */
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/collect/EmitToCollector.h"
#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::string AmountOn(const RewardTileData& reward) {
    switch (reward.type) {
        case ERewardType::gold:
        case ERewardType::gems:
        case ERewardType::heroTokens:
        case ERewardType::card:
            return UIConfiguration::FormatQuantity(reward.quantity);
        case ERewardType::attribute:
            return BonusText(reward.quantity);
        default:
            return "";
    }
}

}  // namespace

ELEMENT(RewardTile);

std::string BonusText(int percent) {
    return Format(Localisation::GetLocaleText("gui", "hero_levels_bonus"), percent);
}

// With a league, only the asset id changes to the league's chest; `id` stays that of the original
// item. An unset item gives the type none without a lookup of its type.
RewardTileData RewardTileData::Of(EntityId item, int quantity, EntityId leagueId) {
    return {IsSet(item) ? GetRewardType(item) : ERewardType::none, item, GetRewardAssetId(item, leagueId), quantity};
}

void RewardTile::Created() {
    if (auto* button = Object().Get<PlainButton>()) click_ = button->onClick.Connect([this] { onShowReward(); });
}

void RewardTile::SetReward(const RewardTileData& reward) {
    // The quantity is left out of the comparison, so a tile whose amount alone changes gets a new
    // text but doesn't reload its picture.
    const bool looksTheSame =
        reward.type == reward_.type && reward.id == reward_.id && reward.assetId == reward_.assetId;
    reward_ = reward;
    // The enumerator's name is the selector's state, so renaming a value of ERewardType also means
    // renaming the child in the template.
    kind->SetState(std::string(EnumName(reward.type)));
    if (amount) amount->SetText(AmountOn(reward));
    // The gauge belongs to the previous reward until SetCopies shows it again, so a reused tile
    // starts without it.
    if (collector) collector->Object().SetActive(false);
    if (!looksTheSame) LoadPicture();
}

void RewardTile::LoadPicture() {
    const std::string& assetId = reward_.assetId;
    // Forgets the previous chest, so that MoveChest does nothing until the new one has been
    // loaded.
    chest_ = nullptr;
    switch (reward_.type) {
        case ERewardType::card:
            return cardFace->DisplayCard(reward_.id);
        case ERewardType::chest:
            // The callback applies the current ready state, so SetReadyToCollect may be called
            // before the chest is there.
            return chestModel->LoadAsset(assetId, [this](ChestWidget* chest) { chest_ = chest, MoveChest(); });
        case ERewardType::emote:
            return emoteTile->SetEmote(EmoteTileData{.id = reward_.id, .emoteId = assetId, .possessed = true});
        case ERewardType::skin:
            return skinPicture->LoadSkin(assetId);
        case ERewardType::avatar:
            return avatarPicture->SetID(assetId);
        case ERewardType::visual:
            return LoadFromMap("visual_rewards", *badgePicture);
        case ERewardType::attribute:
            statName->SetId("stat", assetId + "_name");
            return LoadFromMap("stats", *statIcon);
        default:
            return;
    }
}

void RewardTile::LoadFromMap(const std::string& map, Image& image) {
    // Hidden until its sprite is set; if the map or the entry is missing, the image stays hidden
    // rather than showing the previous reward.
    image.Object().SetActive(false);
    mapOperation_ = ContentInstancier::GetAssetMap<AssetMap>(map, [&image, id = reward_.assetId](const auto& loaded) {
        const AssetMap::ItemConfig* entry = loaded ? loaded->GetItemConfig(id) : nullptr;
        if (!entry) return;
        image.SetSprite(entry->Picture());
        image.Object().SetActive(true);
    });
    mapOperation_->Run();
}

void RewardTile::SetCopies(int possessAmount, int nextLevelAmount) {
    if (!collector || reward_.type != ERewardType::card) return;
    collector->Object().SetActive(true);
    // A next level amount of 0 or less means that there is no limit to fill.
    collector->SetLimit(nextLevelAmount > 0 ? nextLevelAmount : LimitedCollector::Unlimited);
    collector->ShowValue(possessAmount);
}

void RewardTile::SetReadyToCollect(bool isReady) {
    // The exchange stores the new state and compares the old one with it, so repeated calls with
    // the same value don't restart the chest's animation.
    if (std::exchange(isReady_, isReady) != isReady) MoveChest();
}

void RewardTile::MoveChest() {
    if (chest_) isReady_ ? chest_->Highlight() : chest_->Idle();
}

void RewardTile::Collect(std::function<void()> collected) {
    // Without a prototype or a visible gauge no cards fly, and `collected`, if there is one, is
    // called at once so that the caller can go on.
    if (!collector || !cardEmitter || !collector->Object().IsActive()) return collected ? collected() : void();
    auto* cards = SimplePoolManager::GetObjectFromPool<EmitToCollector>(*cardEmitter);
    cards->Object().SetParent(&cardFace->Object());
    cards->Emit(reward_.quantity, collector.Get(), collector->Object().Place().Position(), std::move(collected));
}

void RewardTile::CheckPlayEmote() {
    if (reward_.type == ERewardType::emote && !emoteTile->IsPlaying()) emoteTile->PlayEmote();
}

}  // namespace Korrund
