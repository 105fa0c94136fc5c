#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RewardItemWidget.h"

namespace Korrund {

// Shows items large, one for each tap, and then together.
class ItemsView : public RewardsView {
public:
    Corvane::Ref<RewardItemWidget> drawWidget;
    Corvane::Ref<Corvane::LocalizeText> itemName;
    Corvane::Rows<RewardItemWidget> items;
    Corvane::Ref<Corvane::SceneObject> overview, hint;
    PARTS_FROM(RewardsView, drawWidget, itemName, items, overview, hint)

protected:
    void Clear();
    Corvane::Routine Draw(UIRewardItem item);  // a tap cuts its motion short, the next one ends it
    Corvane::Routine SumUp();                  // until a tap
};

// The loose items of a bundle.
class PopupRewardSequence : public ItemsView {
public:
    // Waits for the reward items. With an asset id, that container opens first. It stays open when it is complete.
    void Begin(std::string chestAssetId, std::function<void()> onComplete);

private:
    Corvane::Routine Course(std::string chestAssetId, std::function<void()> onComplete);
};

// A chest whose cards are drawn one by one; all else is only in the summary.
class PopupFortuneChestOpen : public ItemsView {
public:
    void Begin(std::string chestAssetId, Corvane::Vec2 sourcePos);  // a chest that can't be loaded closes the view

private:
    Corvane::Routine Course(std::string chestAssetId, Corvane::Vec2 sourcePos);
};

}  // namespace Korrund
