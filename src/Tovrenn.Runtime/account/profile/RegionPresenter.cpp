/*
 * Fills a popup with countries in alphabetical order and narrows them while the player types. The
 * presenter sorts the names once, then each changed filter sends the matching countries to the
 * view, whose pooled rows look them up by rank. A click comes back through onCountry, which stores
 * the choice and stops the presenter. Without a choice, Country keeps the value it was given at
 * the start.
 */
#include "Tovrenn.Runtime/account/profile/RegionPresenter.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Alphabet.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/account/profile/CountryRow.h"
#include "Tovrenn.Runtime/ui/StripedRow.h"
#include "base/Letters.h"

namespace Korrund {
namespace {

class RegionButton : public SimplePoolableObject {
public:
    Ref<Button> choose;
    Ref<CountryRow> country;
    PARTS(choose, country)
    Subscription click;
};
ELEMENT(RegionButton);

}  // namespace

void PopupRegion::OnCreated() {
    countries->initializeDelegate = [this](SimplePoolableObject& widget, int rank) {
        auto& row = static_cast<RegionButton&>(widget);
        const Country country = values_[static_cast<std::size_t>(rank)];
        row.country->Show(country, flagMap.get());
        Stripe(row.choose->Object(), rank);
        // A row is reused for other ranks, so the handler captures the country by value, and
        // assigning to click replaces the subscription for the country shown before.
        row.click = row.choose->onClick.Connect([this, country] { onCountry(country); });
    };
}

void PopupRegion::SetSupportedCountry(std::vector<Country> values) {
    // The values must be in place before the entry count is set, because the rows read values_ by
    // rank.
    values_ = std::move(values);
    countries->list->Place().SetAnchoredPosition({0, 0});
    countries->SetEntryCount(static_cast<int>(values_.size()));
    nothingFound->SetActive(values_.empty());
}

RegionPresenter::RegionPresenter(IViewManager& viewManager, bool showAny, Korrund::Country current)
    : PopupPresenter(viewManager), Country(current) {
    for (int number = showAny ? 0 : 1; number <= static_cast<int>(Korrund::Country::XW); number++) {
        const auto country = static_cast<Korrund::Country>(number);
        const std::string name = Localisation::GetLocaleEnum(country);
        const bool isNone = country <= Korrund::Country::XX;  // "Everywhere" and "No country" come first
        // The empty key sorts these before the named countries, and the stable sort keeps them in
        // the order of their numbers.
        countryNames_.push_back({isNone ? "" : AlphabeticalKey(name), SmallLetters(name), country});
    }
    std::ranges::stable_sort(countryNames_, {}, &Named::key);
    AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
        "flags", [this](std::shared_ptr<const AssetMap> map) { flagsMap_ = std::move(map); }));
}

// The view gets the flags before the first listing, because rows read them while they are being
// filled. The filter is cleared before OnFilter is connected, so clearing it can't cause a second
// listing.
void RegionPresenter::OnViewOpened() {
    view->flagMap = flagsMap_;
    view->filter->SetText({});
    List("");
    untilClosed += view->filter->onValueChanged.Connect([this](const std::string& typed) { OnFilter(typed); });
    untilClosed += view->onCountry.Connect([this](Korrund::Country chosen) { Country = chosen, Stop(); });
}

void RegionPresenter::OnFilter(const std::string& typed) {
    const std::string start = SmallLetters(typed);
    // A change of case alone, such as "No" to "NO", gives the same small letters and leaves the
    // list as it is.
    if (std::exchange(filterValue_, start) != start) List(start);
}

void RegionPresenter::List(const std::string& start) {
    std::vector<Korrund::Country> found;
    for (const Named& named : countryNames_)
        if (named.smallName.starts_with(start)) found.push_back(named.country);
    view->SetSupportedCountry(std::move(found));
}

FAKE_PRESENTER(PopupRegion, [](PopupRegion& view) {
    using enum Country;
    const auto flags = std::make_shared<AssetMap>();
    const std::vector<Country> shown{BR, CD, DE, GS, IL, JP, KP, NO, SH, TR, UM, XW};
    for (const Country country : shown) {
        const std::string code(EnumName(country));
        flags->items.push_back({code, "flag/" + SmallLetters(code)});
    }
    view.flagMap = flags;
    view.SetSupportedCountry(shown);
})

}  // namespace Korrund
