#pragma once

#include <span>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"

namespace Korrund {

class DivisionChestEntry : public Component {
public:
    Ref<Image> divisionIcon;
    Ref<Label> goldAmount, cardAmount, rareCard, epicCard, legCard;
    Ref<SceneObject> ownMark;  // marks the player's division
    PARTS(divisionIcon, goldAmount, cardAmount, rareCard, epicCard, legCard, ownMark)
};

// The contents of the chest at the end of the season, for each division.
class PopupSeasonChestInfo : public AnimatorView {
public:
    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<Label> chestName;
    Ref<Button> btnInfo;
    Rows<DivisionChestEntry> divisions;
    PARTS(chestAssetLoader, chestName, btnInfo, divisions)

    void SetChestWidgetId(const std::string& assetId);
    void SetChestLocId(const std::string& id);                         // id in the table "item"
    void SetDivisionsRewards(std::span<const UIChestData> fromBelow);  // in reverse: the highest at the top
};

}  // namespace Korrund
