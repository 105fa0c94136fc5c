/*
 * Keeps the hero tiles in step with the list it is given. Each update sorts the heroes, reuses a
 * hero's tile or takes one from the pool, and returns the leftovers. Clicks are connected anew
 * each time and end in onHeroSelected.
 */
#include "Tovrenn.Runtime/collection/heroes/PopupHeroSelection.h"

#include <algorithm>

namespace Korrund {

void PopupHeroSelection::SetHeroCollection(std::vector<UIHeroData> heroes) {
    if (!pool_) pool_.emplace(*tile, 0, heroList.Get());
    // Tiles are reused, so an old connection left alive would report a click twice.
    clicks_.End();
    auto reusable = std::exchange(activeWidgets_, {});
    // The id breaks ties, which keeps equal scores in the same order at every update.
    std::ranges::sort(heroes, {}, [](const UIHeroData& hero) { return std::pair(hero.ComputeScore(), hero.staticId); });
    for (const UIHeroData& hero : heroes) {
        const auto his = std::ranges::find(reusable, hero.staticId, &HeroWidget::StaticId);
        AddHeroToList(hero, his == reusable.end() ? *pool_->Pop() : **his);
        if (his != reusable.end()) reusable.erase(his);
    }
    for (const auto& widget : reusable) widget->PutInPool();
    robotHeading->SetActive(std::ranges::any_of(heroes, &UIHeroData::isRobot));
}

void PopupHeroSelection::AddHeroToList(const UIHeroData& hero, HeroWidget& widget) {
    SceneObject& list = hero.isRobot ? *robotHeroList : *heroList;
    widget.Object().SetParent(&list);
    // Moving each tile to the end makes the children follow the sorted order.
    widget.Object().SetSiblingIndex(list.ChildCount() - 1);
    widget.SetHero(hero);
    clicks_ += widget.OnClick().Connect([this, id = hero.staticId] { onHeroSelected(id); });
    activeWidgets_.push_back(&widget);
}

HeroWidget* PopupHeroSelection::GetWidgetById(EntityId id) const {
    const auto found = std::ranges::find(activeWidgets_, id, &HeroWidget::StaticId);
    return found == activeWidgets_.end() ? nullptr : found->Get();
}

VIEW(PopupHeroSelection);

}  // namespace Korrund
