#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardItemWidget.h"

namespace Korrund {

// Shows items one by one in large size, each after a tap, and finally all together.
class ItemsView : public RewardsView {
public:
    Ref<RewardItemWidget> drawWidget;
    Ref<LocalizeText> itemName;
    Rows<RewardItemWidget> items;
    Ref<SceneObject> overview, hint, newCard;
    PARTS_FROM(RewardsView, drawWidget, itemName, items, overview, hint, newCard)

protected:
    void Clear();
    Routine Draw(UIRewardItem item);  // a tap skips the animation, the next one ends this routine
    Routine SumUp();                  // ends with a tap
};

// Shows the loose items of a bundle.
class PopupRewardSequence : public ItemsView {
public:
    // Waits until the reward items are set. With an asset id, that container opens first. After the last item the view
    // stays open.
    void Begin(std::string chestAssetId, std::function<void()> onComplete);

private:
    Routine Course(std::string chestAssetId, std::function<void()> onComplete);
};

// A chest whose cards are drawn one by one. Everything else in it appears only in the summary.
class PopupFortuneChestOpen : public ItemsView {
public:
    void Begin(std::string chestAssetId, Vec2 sourcePos);  // if the chest can't be loaded, the view closes

private:
    Routine Course(std::string chestAssetId, Vec2 sourcePos);
};

}  // namespace Korrund
