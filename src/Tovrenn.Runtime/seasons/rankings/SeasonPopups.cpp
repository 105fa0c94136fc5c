/*
 * Fills the popups about a season league with its name, pictures and end time, and the popup for a
 * season's result with medals and a reward state as well. The setters of the shared base do
 * nothing for parts that a scene lacks. The promotion popup also brings its own opening state,
 * which can end early.
 */
#include "Tovrenn.Runtime/seasons/rankings/SeasonPopups.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Input/Input.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {

void PopupSeason::SetSeasonEnd(Time end) {
    if (time) time->SetEta(end);
}

void PopupSeason::SetLeague(SpritePtr picture, const std::string& nameId) {
    if (leagueIcon) leagueIcon->SetSprite(std::move(picture));
    if (leagueName) leagueName->SetId("item", nameId);
}

void PopupSeason::SetDivisionIcon(SpritePtr picture) {
    if (!divisionIcon) return;
    divisionIcon->Object().SetActive(picture != nullptr);
    divisionIcon->SetSprite(std::move(picture));
}

class PopupSeasonPromotion::Opening : public OpeningState {
public:
    void Begin() override {
        OpeningState::Begin();
        // The view takes input while the motion is still running.
        View<PopupSeasonPromotion>().SetInteractable(true);
    }
    // After a press the base's step is left out for this call, because Back has already moved the
    // machine on.
    void Reason() override { Input::WasPressed() ? Back() : OpeningState::Reason(); }
    // Jumps to the end of the motion before it leaves the state. Without an animator, only the
    // state changes.
    void Back() override {
        // What the motion hasn't shown yet, the button among it, would stay hidden.
        if (const Ref<Animator>& animator = Machine().GetAnimator()) animator->Play(AnimatorStateHash(), 0, 1);
        Machine().Next();
    }
};

PopupSeasonPromotion::StatePtr PopupSeasonPromotion::GetOpeningState() {
    return std::make_unique<Opening>();
}

void PopupSeasonEnd::SetMedals(int highest, int reset) {
    medalCount->SetText(Format("{0:N0}", highest));
    resetMedalCount->SetText(Format("{0:N0}", reset));
}

void PopupSeasonEnd::SetHasReward(bool hasReward) {
    rewardState->SetState(hasReward ? "reward" : "noreward");
    // The button may hold several texts, so the new id goes to each one below it.
    for (LocalizeText* label : closeButton->Object().GetAllInChildren<LocalizeText>())
        label->SetId("gui", hasReward ? "season_end_claim" : "ok");
}

VIEW(PopupSeasonInfo);
VIEW(PopupSeasonPromotion);
VIEW(PopupSeasonEnd);

namespace {

void ShowSampleLeague(PopupSeason& view) {
    view.SetLeague(Pictures::Find("league/fox"), "league_fox_name");
    view.SetDivisionIcon(Pictures::Find("league/fox-2"));
    view.SetSeasonEnd(PluginManager::ServerTime().AddSeconds(570'000));
}

}  // namespace

FAKE_PRESENTER(PopupSeasonInfo, ShowSampleLeague)
FAKE_PRESENTER(PopupSeasonPromotion, ShowSampleLeague)
FAKE_PRESENTER(PopupSeasonEnd, [](PopupSeasonEnd& view) {
    ShowSampleLeague(view);
    view.SetMedals(3912, 3625);
    view.SetHasReward(true);
})

}  // namespace Korrund
