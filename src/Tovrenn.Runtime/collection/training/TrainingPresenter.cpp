/*
 * Lets the player pick a difficulty and asks for a training match with the given hero. The
 * difficulty and the way back to the hero's page are stored before the request goes out. A refusal
 * and a return to the lobby both lead to OnNoMatch, which clears the way back and makes the view
 * usable again.
 */
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupTraining : public AnimatorView {
public:
    Ref<SelectorWidget> difficultySelector;
    Ref<Button> btnStart;
    PARTS(difficultySelector, btnStart)

    using AnimatorView::SetInteractable;
    void ShowDifficulties(int chosen) {
        difficultySelector->LocTable = "gui";
        // The order gives the numbers their meaning: 0 is easy, 1 normal and 2 hard. The index is
        // saved and sent as it is, so a new order would change what saved values mean.
        difficultySelector->SetValues({"training_easy", "training_normal", "training_hard"});
        difficultySelector->SetIndex(chosen);
    }
};
VIEW(PopupTraining);

FAKE_PRESENTER(PopupTraining, [](PopupTraining& view) { view.ShowDifficulties(1); })

class TrainingPresenter : public PopupPresenter<PopupTraining> {
public:
    TrainingPresenter(const ScreenContext& context, EntityId heroId, std::uint32_t skinId)
        : PopupPresenter(context), heroId_(heroId), skinId_(skinId) {}

protected:
    void OnViewOpened() override {
        view->ShowDifficulties(Session().prefsManager()->TrainingDifficulty());
        untilClosed += view->btnStart->onClick.Connect([this] { StartTraining(view->difficultySelector->Index()); });
        // An accepted request may still end without a match.
        untilClosed += PluginManager::OnDllStateChanged().Connect([this](const std::string& state) {
            if (state == "lobby") OnNoMatch();
        });
    }

private:
    void StartTraining(int difficulty) {
        // A negative index means that nothing is chosen; nothing is stored or sent then.
        if (difficulty < 0) return;
        Session().prefsManager()->SetTrainingDifficulty(difficulty);
        KeepWayBack(heroId_, skinId_, true);
        // Stops a second press while the request runs. It is done before sending, so that a quick
        // refusal can undo it.
        view->SetInteractable(false);
        Session().playerManager()->StartTraining(heroId_, skinId_, difficulty, WhileAlive([this](bool accepted) {
                                                     if (!accepted) OnNoMatch();
                                                 }));
    }

    // Otherwise the lobby would return to this hero's page after the next match.
    void OnNoMatch() {
        // May run more than once for one request, which does no harm as it sets the same values
        // again. They are cleared even if the popup is no longer presented; only the view needs
        // that check.
        KeepWayBack(0, 0, false);
        if (IsPresenting()) view->SetInteractable(true);
    }

    // Stored so that the lobby can return to this hero's page after the match.
    void KeepWayBack(EntityId heroId, std::uint32_t skinId, bool isTraining) {
        PlayerPrefsManager& preferences = *Session().prefsManager();
        preferences.SetTryHero(heroId);
        preferences.SetTrySkin(skinId);
        preferences.SetIsTraining(isTraining);
    }

    const EntityId heroId_;
    const std::uint32_t skinId_;
};

void ShowTraining(PopupSlot& slot, const ScreenContext& context, EntityId heroId, std::uint32_t skinId) {
    slot.Show(std::make_shared<TrainingPresenter>(context, heroId, skinId));
}

}  // namespace Korrund
