#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/collection/mastery/RewardStepData.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"

namespace Korrund {

// The picture of a level's reward, with its amount where it has one: the template MasteryReward.
class HeroLevelsReward : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> kind;  // has a child for each ERewardType
    Corvane::Ref<CardView> cardFace;
    Corvane::Ref<ChestAssetLoader> chestModel;
    Corvane::Ref<EmoteWidget> emoteTile;
    Corvane::Ref<HeroSkinWidget> skinPicture;
    Corvane::Ref<Avatar> avatarPicture;
    Corvane::Ref<Corvane::Image> statIcon, badgePicture;
    Corvane::Ref<Corvane::LocalizeText> statName;
    Corvane::Ref<Corvane::Label> amount;
    PARTS(kind, cardFace, chestModel, emoteTile, skinPicture, avatarPicture, statIcon, badgePicture, statName, amount)

    void SetReward(const RewardStepData& reward);
    void CheckPlayEmote();  // if it is one, and stands still

    void Destroyed() { mapOperation_ = nullptr; }

private:
    void LoadPicture(const RewardStepData& reward);
    void LoadFromMap(const std::string& map, Corvane::Image& image);

    ERewardType type_ = ERewardType::none;
    std::string assetId_;
    Corvane::Owned<Corvane::LoadingOperation> mapOperation_;
};

std::string BonusText(int percent);  // "+3%"

}  // namespace Korrund
