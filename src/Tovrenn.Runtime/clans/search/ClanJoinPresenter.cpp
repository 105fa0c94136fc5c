// The search for a clan, by filters or by name. Tapping a row opens the clan's profile, where the player can join.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Engine.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/clans/ClanWidget.h"
#include "Tovrenn.Runtime/ui/clans/SampleClan.h"

namespace Korrund {

// The view of the search. It reports changes of its controls through onSearch and leaves it to the
// presenter when to search; the rows are filled from results_, which SetResults replaces as a
// whole.
class PopupJoinClan : public AnimatorView {
public:
    Signal<> onSearch;  // a filter, the name or the page has changed, or the button was pressed
    Signal<const std::string&> onViewClan;

    Ref<Button> searchBtn, countryBtn;
    Ref<LocalizeText> country;
    Ref<SelectorTextWidget> medalsRequired;
    Ref<InputField> searchText;
    Ref<PoolableList> resultList;
    Ref<SceneObject> noEntryFound, loading;
    Ref<Toggle> searchByName, searchByParam;
    Ref<StateSelector> stateSelector;
    PARTS(searchBtn, countryBtn, country, medalsRequired, searchText, resultList, noEntryFound, loading, searchByName,
          searchByParam, stateSelector)

    void SetCountry(Country shown) { country->SetId("enum", "Country_" + std::string(EnumName(shown))); }

    // Without a value, the list shows that results are loading.
    void SetResults(std::optional<std::vector<ClanProfilData>> results) {
        loading->SetActive(!results);
        // An empty list means that nothing was found, a missing one that the search still runs, so
        // this notice needs both checks.
        noEntryFound->SetActive(results && results->empty());
        // Stored before the count is set, because the delegate in OnCreated reads the rows from
        // results_.
        results_ = std::move(results).value_or(std::vector<ClanProfilData>());
        resultList->SetEntryCount(static_cast<int>(results_.size()));
    }

protected:
    void OnCreated() override {
        resultList->initializeDelegate = [this](SimplePoolableObject& widget, int rank) {
            if (rank >= std::ssize(results_)) return;
            const ClanProfilData& clan = results_[static_cast<std::size_t>(rank)];
            auto& row = static_cast<ClanWidget&>(widget);
            row.SetData(clan);
            // The id is copied, since results_ may have been replaced by the time of the tap.
            row.onClick = [this, id = clan.id] { onViewClan(id); };
        };
        medalsRequired->onChange = [this](int) { onSearch(); };
        controls_ += searchBtn->onClick.Connect([this] { onSearch(); });
        controls_ += searchText->onValueChanged.Connect([this](const std::string&) { onSearch(); });
        controls_ += searchByName->onValueChanged.Connect([this](bool byName) {
            stateSelector->SetState(byName ? "by_name" : "by_filter");
            onSearch();
        });
    }

private:
    std::vector<ClanProfilData> results_;
    Subscriptions controls_;
};
VIEW(PopupJoinClan);

FAKE_PRESENTER(PopupJoinClan, [](PopupJoinClan& view) {
    view.medalsRequired->SetValues({"2600"});
    view.SetCountry(Country::Any);
    view.SetResults({{SampleClan(), SampleClan("Stilt Village"), SampleClan("Night Herons")}});
})

class ClanJoinPresenter : public PopupObserverPresenter<PopupJoinClan> {
public:
    explicit ClanJoinPresenter(const ScreenContext& context) : PopupObserverPresenter(context) {}

private:
    static constexpr float pauseBeforeSearch = 1;  // seconds without a change before the search starts
    static constexpr int mostMembers = 500;

    void Setup() override {
        // Both the clan's record and the id inside it are observed, so the handler runs whether
        // the whole or just the id changes.
        Observe("/game/player/clan", &ClanJoinPresenter::OnClanIdChanged);
        Observe("/game/player/clan/id", &ClanJoinPresenter::OnClanIdChanged);
    }

    void OnViewOpened() override {
        // The controls get their start values before onSearch is connected, so these changes don't
        // reach OnModification. The first search is then requested explicitly, with no pause.
        view->medalsRequired->SetValues(Session().clanManager()->GetMedalsOptions(false));
        view->medalsRequired->SetIndex(0);
        view->searchByParam->SetOn(true);
        view->searchText->SetText("");
        view->SetCountry(country_);
        untilClosed += view->onSearch.Connect([this] { OnModification(pauseBeforeSearch); });
        untilClosed += view->countryBtn->onClick.Connect([this] { OnCountry(); });
        untilClosed +=
            view->onViewClan.Connect([this](const std::string& id) { ShowClanProfile(popup_, Context(), id); });
        OnModification(0);
        StartRoutine(SearchWhenDue());
    }

    void OnClanIdChanged() {
        const ClanStatusData* status = Session().clanManager()->GetClan();
        // An id in the status means that the player now has a clan or an application, and the
        // search closes itself.
        if (IsPresenting() && status && !status->id.empty()) Stop();
    }

    void OnCountry() {
        ShowCountryChoice(popup_, Context(), true, country_, [this](Country chosen) {
            view->SetCountry(country_ = chosen);
            // A choice from the list is complete, unlike a text being typed, so the search needs
            // no pause.
            OnModification(0);
        });
    }

    // Each change restarts the countdown. With a pause of 1 second, changes at 0, 0.4 and 0.8
    // seconds lead to one search at about 1.8 seconds.
    void OnModification(float delay) {
        // The braces make an empty optional here, not an empty list, so the view shows that it is
        // loading.
        view->SetResults({});
        secondsToSearch_ = delay;
    }

    // Runs once per frame while the popup is presented. A search that falls due during a request
    // waits: the countdown goes on below zero, and the search starts in the first frame after the
    // result has come.
    Routine SearchWhenDue() {
        while (IsPresenting()) {
            if (secondsToSearch_) *secondsToSearch_ -= Clock::DeltaTime();
            if (secondsToSearch_ && *secondsToSearch_ <= 0 && !isRequesting_) Search();
            co_await NextFrame();
        }
    }

    void Search() {
        // Must be cleared before the request. If it is set again when the result arrives,
        // something has changed in the meantime.
        secondsToSearch_.reset();
        isRequesting_ = true;
        const auto found = [this](const std::vector<ClanProfilData>& clans) {
            // Cleared for outdated results too, or the search that is due would never start.
            isRequesting_ = false;
            if (!secondsToSearch_) view->SetResults(clans);  // a newer search is due: these results are outdated
        };
        IClanManager& clans = *Session().clanManager();
        const bool byName = view->searchByName->IsOn();
        const std::vector<std::string>& options = view->medalsRequired->Values();
        // An empty name falls through to the search by filters, so the player sees clans before he
        // has typed anything.
        if (byName && !view->searchText->Text().empty()) {
            search_ = clans.GetClans(view->searchText->Text(), found);
        } else if (options.empty()) {
            // Without options there is no medal value to read. Reporting an empty list ends the
            // request and shows that nothing was found.
            found({});
        } else {
            // The options are numbers as text: "2600" becomes 2600. Text that doesn't begin with a
            // number would make std::stoi throw.
            const int medals = std::stoi(options.at(static_cast<std::size_t>(view->medalsRequired->Index())));
            // While searching by name, the chosen country is ignored, because its button belongs
            // to the filters; an empty text stands for no country.
            const std::string country(byName || country_ == Country::Any ? "" : EnumName(country_));
            search_ = clans.GetClans("", medals, 1, 1, mostMembers, country, EClanType::Public, found);
        }
    }

    // The callback of a request uses this presenter and its view, so its subscription is given up
    // when the view closes.
    void OnViewClosed() override { search_ = {}; }

    Country country_ = Country::Any;
    std::optional<float> secondsToSearch_;  // set while a search is due
    // Keeps requests from overlapping: set by Search, cleared by its callback.
    bool isRequesting_ = false;
    Subscription search_;
    PopupSlot popup_{*this};
};

void ShowClanSearch(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<ClanJoinPresenter>(context));
}

}  // namespace Korrund
