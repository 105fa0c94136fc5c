#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/pools/SimplePool.h"
#include "Tovrenn.Runtime/collection/heroes/HeroWidget.h"

namespace Korrund {

// All heroes as tiles. Robots have a section of their own, whose heading is hidden when there are none.
class PopupHeroSelection : public AnimatorView {
public:
    Ref<SceneObject> tile, heroList, robotHeading, robotHeroList;
    PARTS(tile, heroList, robotHeading, robotHeroList)

    Signal<EntityId> onHeroSelected;

    void SetHeroCollection(std::vector<UIHeroData> heroes);  // a hero keeps his tile when the order changes
    HeroWidget* GetWidgetById(EntityId id) const;            // null for a hero who isn't listed

private:
    void AddHeroToList(const UIHeroData& hero, HeroWidget& widget);

    std::optional<SimplePool<HeroWidget>> pool_;
    std::vector<Ref<HeroWidget>> activeWidgets_;
    Subscriptions clicks_;
};

}  // namespace Korrund
