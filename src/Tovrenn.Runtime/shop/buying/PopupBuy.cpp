/*
 * Fills the item popups with a name, a price and the parts special to their kind. Presenters call
 * the setters once the view is open, and the fake presenters at the end use the same setters with
 * sample values. For cards, OnPurchase also plays the collecting animation and then closes the
 * popup.
 */
#include "Tovrenn.Runtime/shop/buying/PopupBuy.h"

#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

void FakeFigure(PopupBuyFigure& view, const std::string& assetId) {
    view.SetWare(assetId, {250, Currency::Gems});
    view.skinWidget->LoadSkin(assetId);
}

}  // namespace

void PopupBuy::SetWare(const std::string& assetId, const ShopPrice& shown) {
    // The text key is derived from the asset: "gold_2" looks up "gold_2_name".
    itemName->SetId("item", assetId + "_name");
    price->SetText(UIConfiguration::FormatCost(shown.Quantity, shown.Currency));
}

// Takes the copies being bought; the copies already owned go to the tile separately, through
// SetCopies.
void PopupBuyCard::SetCard(EntityId id, int copies) {
    card->SetReward({.type = ERewardType::card, .id = id, .quantity = copies});
    amount->SetText(UIConfiguration::FormatQuantity(copies));
}

void PopupBuyCard::OnPurchase() {
    constexpr const char* soundsByRarity[] = {"flip-common", "flip-rare", "flip-epic", "flip-unique"};
    const auto* data = StaticDataManager::GetEntityComponent<GCard>(card->Reward().id);
    // Rarity is the index into the table: 0 plays "flip-common" and 3 "flip-unique". A rarity of 4
    // or more, or a card without data, is silent, but the animation still runs.
    if (auto* sounds = SoundManager::Instance(); sounds && data && data->rarity < std::ssize(soundsByRarity))
        sounds->PlayEvent(SoundEvent::Find(soundsByRarity[data->rarity]));
    SetInteractable(false);
    // The popup may be gone before the animation ends, so the callback checks its reference first.
    card->Collect([self = Ref<PopupBuyCard>(this)] {
        if (self) self->Close();
    });
}

void PopupBuyEmote::SetEmote(const std::string& emoteId) {
    // Set before the emote, so that it already applies when the emote is loaded.
    emoteWidget->AutoPlay = true;
    emoteWidget->SetEmote(EmoteTileData{.emoteId = emoteId, .possessed = true});
}

FAKE_PRESENTER(PopupBuyCard, [](PopupBuyCard& view) {
    view.SetWare("heron", {640, Currency::Gold});
    view.SetCard(1012, 8);
    view.card->SetCopies(12, 20);
})
FAKE_PRESENTER(PopupBuyEmote, [](PopupBuyEmote& view) {
    view.SetWare("commando_smile", {80, Currency::Gems});
    view.SetEmote("commando_smile");
})
FAKE_PRESENTER(PopupBuyGold, [](PopupBuyGold& view) {
    view.SetWare("gold_2", {300, Currency::Gems});
    view.packImage->SetSprite(Pictures::Find("shop/gold_2"));
    view.amount->SetText(UIConfiguration::FormatQuantity(5500));
})
FAKE_PRESENTER(PopupBuyHero, [](PopupBuyHero& view) { FakeFigure(view, "viktor"); })
FAKE_PRESENTER(PopupBuyHeroSkin, [](PopupBuyHeroSkin& view) { FakeFigure(view, "vevoriro_winter"); })
FAKE_PRESENTER(PopupBuyTowerSkin, [](PopupBuyTowerSkin& view) { FakeFigure(view, "tower_shell"); })

}  // namespace Korrund
