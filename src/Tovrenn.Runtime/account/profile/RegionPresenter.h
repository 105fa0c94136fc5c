#pragma once

#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupRegion : public AnimatorView {
public:
    Signal<Country> onCountry;
    std::shared_ptr<const AssetMap> flagMap;

    Ref<InputField> filter;
    Ref<PoolableList> countries;
    Ref<SceneObject> nothingFound;
    PARTS(filter, countries, nothingFound)

    void SetSupportedCountry(std::vector<Country> values);

protected:
    void OnCreated() override;

private:
    std::vector<Country> values_;
};
VIEW(PopupRegion);

// Lists all countries, with a field that filters them by the beginning of their name.
class RegionPresenter : public PopupPresenter<PopupRegion> {
public:
    RegionPresenter(IViewManager& viewManager, bool showAny, Country current);

    Korrund::Country Country;  // the chosen country, valid after the popup has closed

protected:
    void OnViewOpened() override;

private:
    void OnFilter(const std::string& typed);
    void List(const std::string& start);  // those whose names begin so

    struct Named {
        std::string key, smallName;
        Korrund::Country country;
    };
    std::vector<Named> countryNames_;  // in alphabetical order
    std::string filterValue_;
    std::shared_ptr<const AssetMap> flagsMap_;
};

}  // namespace Korrund
