/*
 * Fills the popup that offers daily chest series: a row for each offer, and a single chest picture
 * taken from the first one. A tap on a row's purchase button only emits onSelectOffer with that
 * row's offer; whoever listens carries on from there.
 */
#include "Tovrenn.Runtime/shop/series/PopupDailyReward.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {

ELEMENT(DailyRewardOfferWidget);

std::string SeriesTitle(int days) {
    return Format(Localisation::GetLocaleText("gui", "dailyrewardoffer_title"), days);
}

void DailyRewardOfferWidget::SetOffer(const DailyRewardOffer& offer) {
    const auto showDrops = [](SceneObject& group, Label& label, int drops) {
        // Both outcomes are set, so a row that is filled again shows a group that an earlier offer
        // without such drops had hidden.
        group.SetActive(drops > 0);
        label.SetText(UIConfiguration::FormatQuantity(drops));
    };
    title->SetText(SeriesTitle(offer.amount));
    price->SetText(UIConfiguration::FormatCost(offer.price.Quantity, offer.price.Currency));
    showDrops(*rareCardGroup, *rareCard, offer.rareDrop);
    showDrops(*epicCardGroup, *epicCard, offer.epicDrop);
    showDrops(*uniqueCardGroup, *uniqueCard, offer.uniqueDrop);
    totalCardAmount->SetText(Format("{0:N0}", offer.totalCards));
    htokenGroup->SetActive(offer.heroTokens > 0);
    htokenAmount->SetText(Format("{0:N0}", offer.heroTokens));
    discountGroup->SetActive(offer.discount != 0);
    // The discount is a fraction: 0.25 is shown as "25%". U+200E, the left-to-right mark, keeps
    // the number and the percent sign in order within right-to-left text.
    discount->SetText(Format("\u200E{0:0}%", offer.discount * 100));
}

void PopupDailyReward::SetOffers(const std::vector<DailyRewardOffer>& offers) {
    offerList.Show(offers,
                   [this](DailyRewardOfferWidget& row, const DailyRewardOffer& offer, Subscriptions& whileShown) {
                       row.SetOffer(offer);
                       // The offer is copied into the handler, so a later tap doesn't depend on
                       // the caller's vector.
                       whileShown += row.purchaseBtn->onClick.Connect([this, offer] { onSelectOffer(offer); });
                   });
    // front() is undefined for an empty vector, hence the check.
    chestAssetLoader->LoadAsset(offers.empty() ? "" : offers.front().chestAssetId);
}

FAKE_PRESENTER(PopupDailyReward, [](PopupDailyReward& view) {
    constexpr EntityId entries[] = {8041, 8042, 8043}, series = 8030, league = 424;
    view.SetOffers(SeriesOffers(entries, league, ChestOfSeries(series, league)));
})

}  // namespace Korrund
