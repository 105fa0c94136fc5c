#pragma once

#include "Tovrenn.Runtime/progression/quests/QuestWidget.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

class IQuestManager;

bool IsRerollFree(IQuestManager& quests);
ShopPrice RerollPrice(IQuestManager& quests);  // 0 gems while rerolling is free

class PopupQuestReroll : public PopupQueryMessage {
public:
    Ref<Label> price;
    Ref<SceneObject> freehint;
    Ref<TimeLeft> nextFreeGroup;
    PARTS_FROM(PopupQueryMessage, price, freehint, nextFreeGroup)

    void SetFree();
    void SetPrice(const ShopPrice& cost, Time nextFree);
};

// Asks whether to exchange a quest, and shows the price. It sends nothing; the answer is in Result.
class RerollQuestPresenter : public PopupPresenter<PopupQuestReroll> {
public:
    explicit RerollQuestPresenter(const ScreenContext& context) : PopupPresenter(context) {}

    bool Result = false;

private:
    void OnViewOpened() override;
    void Refresh();
};

}  // namespace Korrund
