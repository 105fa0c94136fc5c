/*
 * Derives a hero's state and sort key from his flags, and shows him on a tile. SetHero passes the
 * state's name to the selector and then fills portrait, name, league and price. Tiles are reused
 * for other heroes, so it must replace what the last one left.
 */
#include "Tovrenn.Runtime/collection/heroes/HeroWidget.h"

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// Currencies other than Gold and HToken get the gem.
const char* PictureOf(Currency currency) {
    return currency == Currency::Gold ? "icon/gold" : currency == Currency::HToken ? "icon/token" : "icon/gem";
}

}  // namespace

EHeroState UIHeroData::State() const {
    // The first match wins: a hero with both a price and a lock is shown as an offer.
    if (isSelected) return EHeroState::selected;
    if (offerPrice) return EHeroState::offer;
    if (isLocked) return EHeroState::locked;
    return isSoon ? EHeroState::soon : EHeroState::available;
}

int UIHeroData::ComputeScore() const {
    if (isSoon) return 100;
    // Locked heroes are ordered by rating: 1250 gives 20 + 12 = 32. They stay ahead of the heroes
    // with 100 as long as the rating is below 8000.
    if (isLocked) return 20 + StaticDataManager::GetEloForCard(staticId) / 100;
    if (offerPrice) return 10;
    return isSelected ? 0 : 5;
}

void HeroWidget::SetHero(const UIHeroData& hero) {
    staticId_ = hero.staticId;
    state->SetState(std::string(EnumName(hero.State())));
    heroPortrait->SetHeroData(hero.heroPortraitData);
    // The plain Color() undoes the tint when a tile is used again.
    heroPortrait->portrait->SetColor(hero.isLocked ? Color{0.45f, 0.5f, 0.55f, 1} : Color());
    if (const GItem* item = StaticDataManager::GetEntityComponent<GItem>(staticId_)) {
        Object().SetName(item->assetId);
        heroName->SetId("item", item->assetId + "_name");
    }
    if (hero.isLocked) league->SetId("item", hero.leagueLocId);
    // Price and currency keep their old content here, but the state is "offer" only when a price
    // is set.
    if (!hero.offerPrice) return;
    offerPrice->SetText(Format("{0:N0}", hero.offerPrice->Quantity));
    currency->SetSprite(Pictures::Find(PictureOf(hero.offerPrice->Currency)));
}

Signal<>& HeroWidget::OnClick() {
    return Object().Get<PlainButton>()->onClick;
}

ELEMENT(HeroWidget).With<Button>();

}  // namespace Korrund
