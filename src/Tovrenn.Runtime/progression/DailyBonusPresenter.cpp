/*
 * Shows the track of daily bonuses and lets the player collect today's. Refresh copies the data
 * from the quest manager into bonuses_, which the widget, the button and the clicks all rely on.
 * Tapping today's bonus or the button leads to Collect, which requests the reward through a grant
 * popup and stops this presenter when that popup closes. The caller then learns from wasRefused
 * how it ended.
 */
#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/rewards/DailyBonusWidget.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

class PopupDailyBonus : public AnimatorView {
public:
    Ref<DailyBonusWidget> dailyBonusWidget;
    Ref<Button> collectBtn;  // acts like a tap on today's bonus
    PARTS(dailyBonusWidget, collectBtn)
};
VIEW(PopupDailyBonus);

FAKE_PRESENTER(PopupDailyBonus, [](PopupDailyBonus& view) {
    // Example data for the view: the next bonus is 5 hours and 20 minutes away, days 1 and 2 are
    // collected and day 3 is today's.
    DailyBonusesData track{{}, PluginManager::ServerTime().AddSeconds(19'200)};
    const EntityId days = StaticDataManager::GetInitialTransaction()->dailyBonus;
    for (int day = 0; const AmountTable& row : StaticDataManager::GetEntityComponent<GDailyBonus>(days)->items) {
        day++;
        track.dailyBonuses.push_back(
            {GetRewardType(row.Item), GetRewardAssetId(row.Item), row.amount, day == 3, false, day < 3, row.Item});
    }
    view.dailyBonusWidget->SetDailyBonuses(track);
})

namespace {

class DailyBonusPresenter : public PopupObserverPresenter<PopupDailyBonus> {
public:
    explicit DailyBonusPresenter(const ScreenContext& context) : PopupObserverPresenter(context) {}

    // Stays false if the player closes the popup without collecting.
    bool wasRefused = false;

private:
    void Setup() override { Observe("/game/player/dailybonus*", &DailyBonusPresenter::Refresh); }

    void OnViewOpened() override {
        Refresh();
        untilClosed += view->dailyBonusWidget->onClick.Connect([this](int index) { OnSelectReward(index); });
        untilClosed += view->collectBtn->onClick.Connect([this] { Collect(Today()); });
    }

    // The next day may begin while the popup is open.
    void Refresh() {
        // The observed data can change while no view is there to be filled.
        if (!IsPresenting()) return;
        bonuses_ = Session().questManager()->GetDailyBonusData();
        view->dailyBonusWidget->SetDailyBonuses(bonuses_);
        // Today() equals the number of days if none can be collected now, and the button is hidden
        // then. Collect therefore gets a valid index from the button.
        view->collectBtn->Object().SetActive(Today() < std::ssize(bonuses_.dailyBonuses));
    }

    int Today() const {
        const auto& days = bonuses_.dailyBonuses;
        return static_cast<int>(std::ranges::find_if(days, &DailyBonusRewardData::isToday) - days.begin());
    }

    void OnSelectReward(int index) {
        // The index counts from 0 in the list last given to the widget, so bonuses_ and the widget
        // must be set together, as in Refresh.
        const DailyBonusRewardData& day = bonuses_.dailyBonuses.at(static_cast<std::size_t>(index));
        if (day.isToday) return Collect(index);
        // Other days can't be collected, but a chest among them shows its contents.
        if (day.rewardType == ERewardType::chest)
            ShowChestInfo(popup_, Context(), day.staticId, {.ignoreSeasonLeagueName = true});
    }

    void Collect(int index) {
        // Setting it before the request covers every way in which the grant can end without
        // success.
        wasRefused = true;  // reset in onSucceed when the reward has arrived
        const auto request = [&quests = *Session().questManager()](auto granted) { quests.ConsumeDailyBonus(granted); };
        // The reward starts from the place of the collected day on the screen.
        const GrantOptions options{.source = view->dailyBonusWidget->GetRewardScreenPosition(index),
                                   .onSucceed = WhileAlive([this] { wasRefused = false; })};
        ShowGrant(popup_, Context(), request, options, [this] { Stop(); });
    }

    DailyBonusesData bonuses_;
    PopupSlot popup_{*this};
};

}  // namespace

void ShowDailyBonus(PopupSlot& slot, const ScreenContext& context, std::function<void(bool)> closed) {
    // Reads the result from the presenter at the moment of closing, when Collect has had its last
    // word on it.
    slot.Show(std::make_shared<DailyBonusPresenter>(context),
              [closed = std::move(closed)](DailyBonusPresenter& shown) { closed(shown.wasRefused); });
}

}  // namespace Korrund
