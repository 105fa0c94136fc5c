#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"

namespace Korrund {

struct RewardTileData {
    ERewardType type = ERewardType::none;
    EntityId id = 0;        // of the item; a card needs it
    std::string assetId{};  // for all but currencies and cards
    int quantity = 0;       // of an attribute: percent

    // With a league, a chest is that league's own.
    static RewardTileData Of(EntityId item, int quantity, EntityId leagueId = NoEntity);
};

// One reward of any kind, on a track, in a quest, in an offer: the template RewardTile. With a button beside it, it can
// be tapped. It takes any number of rewards, one after the other.
//
//     row.tile->SetReward(RewardTileData::Of(reward.Item, reward.amount));
class RewardTile : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> kind;  // has a child for each ERewardType
    Corvane::Ref<CardView> cardFace;
    Corvane::Ref<ChestAssetLoader> chestModel;
    Corvane::Ref<EmoteWidget> emoteTile;
    Corvane::Ref<HeroSkinWidget> skinPicture;
    Corvane::Ref<Avatar> avatarPicture;
    Corvane::Ref<Corvane::Image> statIcon, badgePicture;
    Corvane::Ref<Corvane::LocalizeText> statName;
    Corvane::Maybe<Corvane::Label> amount;                // of currencies, cards and attributes
    Corvane::Maybe<Corvane::LimitedCollector> collector;  // the copies of a card that the player has
    Corvane::Maybe<Corvane::SceneObject> cardEmitter;     // prototype of those that fly into it
    PARTS(kind, cardFace, chestModel, emoteTile, skinPicture, avatarPicture, statIcon, badgePicture, statName, amount,
          collector, cardEmitter)

    Corvane::Signal<> onShowReward;  // it was tapped

    const RewardTileData& Reward() const { return reward_; }
    void SetReward(const RewardTileData& reward);
    void SetCopies(int possessAmount, int nextLevelAmount);  // after SetReward, for a card: shows its bar
    void SetReadyToCollect(bool isReady);                    // a chest beckons
    void Collect(std::function<void()> collected);           // cards fly into their bar first
    void CheckPlayEmote();                                   // if it is one, and stands still

    void Created();
    void Destroyed() { mapOperation_ = nullptr; }

private:
    void LoadPicture();
    void LoadFromMap(const std::string& map, Corvane::Image& image);
    void MoveChest();

    RewardTileData reward_;
    bool isReady_ = false;
    Corvane::Ref<ChestWidget> chest_;
    Corvane::Owned<Corvane::LoadingOperation> mapOperation_;
    Corvane::Subscription click_;
};

std::string BonusText(int percent);  // "+3%"

}  // namespace Korrund
