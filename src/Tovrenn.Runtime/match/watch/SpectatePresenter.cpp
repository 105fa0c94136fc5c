/*
 * Lets the player choose a lowest and a highest league and requests matches within their medals.
 * On opening, the presenter builds the ranges and takes the first selection from the preferences
 * or from the player's own league. The popup works with indices into its copy of the ranges and
 * turns them into medals when asked. Its button signals the presenter, which sends the request,
 * and then the popup closes.
 */
#include <algorithm>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/match/watch/LeagueRanges.h"
#include "Tovrenn.Runtime/match/watch/SpectateScreens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

class PopupSpectate : public AnimatorView {
public:
    Ref<SelectorTextWidget> minRankSelector, maxRankSelector;
    Ref<Image> minEmblem, maxEmblem;
    Ref<Button> btnSpectate;
    PARTS(minRankSelector, maxRankSelector, minEmblem, maxEmblem, btnSpectate)

    Signal<> onSpectate;

    void SetRanges(const LeagueRanges& ranges, int minIndex, int maxIndex) {
        // The copy and the labels have the same order, so a selector's index is also the index of
        // its range. The copy must be in place before Choose, which takes the emblems from it.
        ranges_ = ranges.All();
        std::vector<std::string> labels;
        for (const LeagueRanges::Range& range : ranges_) labels.push_back(range.label);
        minRankSelector->SetValues(labels);
        maxRankSelector->SetValues(labels);
        // The two bounds are looked up separately and can arrive reversed: 3 and 1 become 3 and 3.
        Choose(minIndex, std::max(minIndex, maxIndex));
    }
    int MinMedals() const { return ChosenBy(*minRankSelector).minMedals; }
    int MaxMedals() const { return ChosenBy(*maxRankSelector).maxMedals; }

private:
    const LeagueRanges::Range& ChosenBy(const SelectorTextWidget& selector) const {
        // at() throws for an index outside the list, so SetRanges has to come before MinMedals and
        // MaxMedals.
        return ranges_.at(static_cast<std::size_t>(selector.Index()));
    }

    void Choose(int minIndex, int maxIndex) {
        // Both indices are set first, because ChosenBy reads them back from the selectors to find
        // the emblems.
        minRankSelector->SetIndex(minIndex);
        maxRankSelector->SetIndex(maxIndex);
        minEmblem->SetSprite(Pictures::Find("league/" + ChosenBy(*minRankSelector).sceneAssetId));
        maxEmblem->SetSprite(Pictures::Find("league/" + ChosenBy(*maxRankSelector).sceneAssetId));
    }

    // Keeps the minimum below the maximum: changing one moves the other if necessary.
    void OnCreated() override {
        minRankSelector->allowCyclingThrough = maxRankSelector->allowCyclingThrough = false;
        // With 2 to 4 chosen, a minimum of 5 gives 5 to 5, and a maximum of 1 gives 1 to 1. Equal
        // indices are allowed and select a single range.
        minRankSelector->onChange = [this](int index) { Choose(index, std::max(index, maxRankSelector->Index())); };
        maxRankSelector->onChange = [this](int index) { Choose(std::min(index, minRankSelector->Index()), index); };
        click_ = btnSpectate->onClick.Connect([this] {
            // Signals before closing, while the presenter is still connected and can read the
            // selection.
            onSpectate();
            Close();
        });
    }

    std::vector<LeagueRanges::Range> ranges_;
    Subscription click_;
};
VIEW(PopupSpectate);

FAKE_PRESENTER(PopupSpectate, [](PopupSpectate& popup) { popup.SetRanges(LeagueRanges::OfTheLadder(), 2, 4); })

namespace {

class SpectatePresenter : public PopupPresenter<PopupSpectate> {
public:
    explicit SpectatePresenter(const ScreenContext& context) : PopupPresenter(context) {}

private:
    void OnViewOpened() override {
        const PlayerPrefsManager& preferences = *Session().prefsManager();
        // Stays empty without player data; unless a choice is saved, the selection then starts at
        // the bottom of the ladder.
        std::optional<int> own;
        if (const MetaPlayerData* player = Session().playerManager()->GetPlayerData())
            own = StaticDataManager::GetMedalForLeague(player->leagueId);
        const LeagueRanges ranges = LeagueRanges::OfTheLadder();
        view->SetRanges(ranges, ranges.GetMinRankIndex(preferences.LastSpectateMinMedals(), own),
                        ranges.GetMaxRankIndex(preferences.LastSpectateMaxMedals(), own));
        untilClosed += view->onSpectate.Connect([this] { OnSpectate(); });
    }

    void OnSpectate() {
        PlayerPrefsManager& preferences = *Session().prefsManager();
        preferences.SetLastSpectateMinMedals(view->MinMedals());
        preferences.SetLastSpectateMaxMedals(view->MaxMedals());
        // The choice is already set in the preferences, but it is saved only if the request
        // succeeds.
        if (Session().playerManager()->SpectateMatches(view->MinMedals(), view->MaxMedals())) preferences.Save();
    }
};

}  // namespace

void ShowSpectate(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<SpectatePresenter>(context));
}

}  // namespace Korrund
