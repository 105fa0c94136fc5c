#pragma once

#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

ENUM(EHeroState, available, locked, offer, soon, selected)

// A hero of the selection.
struct UIHeroData {
    EntityId staticId = 0;  // id of the hero's card
    HeroData heroPortraitData{};
    std::optional<ShopPrice> offerPrice{};  // set when the hero is on sale
    std::string leagueLocId{};              // name of the league that unlocks the hero, an id in the table "item"
    bool isLocked = false, isSelected = false, isSoon = false, isRobot = false;

    EHeroState State() const;
    // Sort key, the lowest first: selected, owned, on sale, locked by league, not available yet.
    int ComputeScore() const;
};

// A hero's tile, the template HeroTile. It shows the child that has the name of the hero's state.
class HeroWidget : public SimplePoolableObject {
public:
    Ref<HeroPortraitWidget> heroPortrait;
    Ref<StateSelector> state;
    Ref<LocalizeText> heroName, league;
    Ref<Label> offerPrice;
    Ref<Image> currency;
    PARTS(heroPortrait, state, heroName, league, offerPrice, currency)

    void SetHero(const UIHeroData& hero);
    EntityId StaticId() const { return staticId_; }
    Signal<>& OnClick();

private:
    EntityId staticId_ = 0;
};

}  // namespace Korrund
