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
    EntityId id = 0;        // id of the item; required for cards
    std::string assetId{};  // required for everything except currencies and cards
    int quantity = 0;       // in percent for attributes

    // With a league, a chest is replaced by that league's chest.
    static RewardTileData Of(EntityId item, int quantity, EntityId leagueId = NoEntity);
};

// One reward of any kind, on a track, in a quest or in an offer: the template RewardTile. It can be tapped if there is
// a button on its object. It can be reused for other rewards.
//
//     row.tile->SetReward(RewardTileData::Of(reward.Item, reward.amount));
class RewardTile : public Component {
public:
    Ref<StateSelector> kind;  // has a child for each ERewardType
    Ref<CardView> cardFace;
    Ref<ChestAssetLoader> chestModel;
    Ref<EmoteWidget> emoteTile;
    Ref<HeroSkinWidget> skinPicture;
    Ref<Avatar> avatarPicture;
    Ref<Image> statIcon, badgePicture;
    Ref<LocalizeText> statName;
    Maybe<Label> amount;                // for currencies, cards and attributes
    Maybe<LimitedCollector> collector;  // number of copies of the card that the player owns
    Maybe<SceneObject> cardEmitter;     // prototype of the cards that fly into the collector
    PARTS(kind, cardFace, chestModel, emoteTile, skinPicture, avatarPicture, statIcon, badgePicture, statName, amount,
          collector, cardEmitter)

    Signal<> onShowReward;  // the tile was tapped

    const RewardTileData& Reward() const { return reward_; }
    void SetReward(const RewardTileData& reward);
    void SetCopies(int possessAmount, int nextLevelAmount);  // after SetReward, for cards: shows the gauge
    void SetReadyToCollect(bool isReady);                    // animates a chest that can be collected
    void Collect(std::function<void()> collected);  // `collected` is called after the cards have flown into their gauge
    void CheckPlayEmote();                          // plays an emote that isn't playing

    void Created();
    void Destroyed() { mapOperation_ = nullptr; }

private:
    void LoadPicture();
    void LoadFromMap(const std::string& map, Image& image);
    void MoveChest();

    RewardTileData reward_;
    bool isReady_ = false;
    Ref<ChestWidget> chest_;
    Owned<LoadingOperation> mapOperation_;
    Subscription click_;
};

std::string BonusText(int percent);  // returns "+3%"

}  // namespace Korrund
