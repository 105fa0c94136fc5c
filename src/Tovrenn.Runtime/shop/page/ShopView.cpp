#include "Tovrenn.Runtime/shop/page/ShopView.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "Engine/Layout/Layout.h"
#include "Engine/Text/FromTheLeft.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "base/Format.h"

namespace Korrund {
namespace {

Vec2 MiddleOf(const SceneObject& section, const SceneObject& seenFrom) {
    return section.Place().RectSeenFrom(seenFrom.Place().World().Inverse()).Center();
}

}  // namespace

void ShopView::OnCreated() {
    for (ShopTab* tab : {specialOfferTab.Get(), dailyOfferTab.Get(), resourcesTab.Get(), cosmeticsTab.Get()})
        listeners_ += tab->OnClick().Connect([this, tab] { ScrollTo(SectionOf(*tab)); });
    listeners_ += shopScroll->onValueChanged.Connect([this](Vec2) {
        KeepAim();
        OnShopScroll();
    });
}

void ShopView::SetSpecialOffers(const std::vector<SpecialOfferData>& offers) {
    specialOfferShop->Object().SetActive(!offers.empty());
    specialOfferTab->Object().SetActive(!offers.empty());
    specialOfferShop->SetOffers(offers);
    if (!isVisible) return;
    // All sections have moved, but a list at its top sends no scroll event.
    Layout::Rebuild(*shopScroll->content);
    UpdateTabs();
}

TimerShop& ShopView::SectionOfFamily(std::string_view type) const {
    return type == OfferFamily::FortuneChest ? *fortuneChestShop : TilesOfFamily(type);
}

ShopSection& ShopView::TilesOfFamily(std::string_view type) const {
    if (type == OfferFamily::Card) return *cardShop;
    if (type == OfferFamily::Emote) return *emoteShop;
    return type == OfferFamily::HeroSkin ? *skinShop : *towerSkinShop;
}

void ShopView::OnPageSelected() {
    BasePage::OnPageSelected();
    ScrollToTop();
}

void ShopView::OnEnterScreen() {
    BasePage::OnEnterScreen();
    Layout::Rebuild(*shopScroll->content);
    KeepAim();
    OnShopScroll();
}

void ShopView::OnExitScreen() {
    BasePage::OnExitScreen();
    cashCowWidget->SetVisible(false);
}

// --- scrolling

SceneObject& ShopView::Treasure() const {
    return chestShop->Object().IsActiveSelf() ? chestShop->Object() : goldShop->Object();
}

SceneObject& ShopView::SectionOf(const ShopTab& tab) const {
    if (&tab == specialOfferTab.Get()) return specialOfferShop->Object();
    if (&tab == dailyOfferTab.Get())
        return cardShop->Object().IsActiveSelf() ? cardShop->Object() : dailyRewardWidget->Object();
    return &tab == resourcesTab.Get() ? Treasure() : emoteShop->Object();
}

void ShopView::ScrollTo(SceneObject& section) {
    if (!section.IsActive()) return;
    SceneObject& content = *shopScroll->content;
    Layout::Rebuild(content);
    const Rect all = content.Place().GetRect();
    const float seen = shopScroll->Object().Place().GetRect().height, range = all.height - seen;
    const float belowTop = all.y + all.height - MiddleOf(section, content).y;
    aim_ = &section;
    Place(range > 0 ? std::clamp(1 - (belowTop - seen / 2) / range, 0.0f, 1.0f) : 0);
}

void ShopView::ScrollToTop() {
    aim_ = nullptr;
    Layout::Rebuild(*shopScroll->content);
    Place(1);
}

void ShopView::Place(float position) {
    shopScroll->StopMovement();
    shopScroll->SetNormalizedPosition({0, position});
    aimedShift_ = shopScroll->content->Place().AnchoredPosition().y;
    aimedLength_ = shopScroll->content->Place().GetRect().height;
    OnShopScroll();
}

void ShopView::KeepAim() {
    if (!aim_) return;
    const Transform& content = shopScroll->content->Place();
    if (!aim_->IsActive() || std::abs(content.AnchoredPosition().y - aimedShift_) > 1)
        aim_ = nullptr;
    else if (content.GetRect().height != aimedLength_)
        ScrollTo(*aim_);
}

void ShopView::OnShopScroll() {
    UpdateTabs();
    cashCowWidget->SetVisible(IsInSight(cashCowWidget->Object()));
    for (TimerShop* section : std::initializer_list<TimerShop*>{cardShop.Get(), emoteShop.Get(), skinShop.Get(),
                                                                towerSkinShop.Get(), fortuneChestShop.Get()})
        if (section->onVisible && IsInSight(section->Object())) std::exchange(section->onVisible, {})();
}

bool ShopView::IsInSight(const SceneObject& section) const {
    const SceneObject& viewport = shopScroll->Object();
    return isVisible && section.IsActive() && viewport.Place().GetRect().Contains(MiddleOf(section, viewport));
}

void ShopView::UpdateTabs() {
    const SceneObject& viewport = shopScroll->Object();
    const Rect seen = viewport.Place().GetRect();
    const bool isAtTop = shopScroll->NormalizedPosition().y > 0.999f;
    const float line = aim_ ? MiddleOf(*aim_, viewport).y : isAtTop ? seen.y + seen.height : seen.Center().y;
    const std::array tabs{specialOfferTab.Get(), dailyOfferTab.Get(), resourcesTab.Get(), cosmeticsTab.Get()};
    std::array<float, tabs.size()> distances{};
    std::ranges::transform(tabs, distances.begin(), [&](const ShopTab* tab) {
        const SceneObject& section = SectionOf(*tab);
        return section.IsActive() ? std::abs(MiddleOf(section, viewport).y - line) : std::numeric_limits<float>::max();
    });
    const float nearest = std::ranges::min(distances);
    const bool isTie = std::ranges::count(distances, nearest) > 1;
    for (std::size_t i = 0; i < tabs.size(); i++) tabs[i]->SetActive(!isTie && distances[i] == nearest);
}

// --- experience boosters

void ShopView::SetXpBoostPool(int amount) {
    lastXpBoost_ = amount;
    xpBoostPool->ShowValue(amount);
}

void ShopView::CollectXpBoost(int newAmount) {
    xpBoostPool->Collect(newAmount - std::exchange(lastXpBoost_, newAmount));
}

void ShopView::SetXpBoostAdRewardCapped(bool capped) {
    xpBoostAdRewardState->SetCapped(capped);
    xpBoostAdAmount->SetColor(capped ? Color{1, 1, 1, 1} : Color{1, 0.95f, 0.4f, 1});
}

void ShopView::SetXpBoostAdAmount(int amount) {
    xpBoostAdAmount->SetText(FromTheLeft(Format("+{0}", amount)));
}

}  // namespace Korrund
