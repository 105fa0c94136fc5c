#include "Tovrenn.Runtime/tutorial/hints/FTUEDialog.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Input/Input.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

// The transition between two sentences.
class FTUEDialog::ReloadState : public AnimatorViewState {
public:
    ReloadState() : AnimatorViewState("Base Layer.Reload") {}
    void Update(float, const AnimatorState&) override { Machine().Next(); }
};

class FTUEDialog::SayState : public OpenedState {
public:
    SayState() : OpenedState("Base Layer.Say") {}

    void OnInitialized() override { Machine().AddState(std::make_unique<ReloadState>(), typeid(SayState)); }
    void Begin() override {
        OpenedState::Begin();
        timer_ = 0;
    }
    void Update(float seconds, const AnimatorState&) override {
        timer_ += seconds;
        const FTUEDialog& box = View<FTUEDialog>();
        if (Input::WasPressed() || (box.AutoClose && timer_ > box.duration_)) Back();
    }
    void Back() override { View<FTUEDialog>().NextSentence(); }
    void Reload() {
        if (&Machine().CurrentState() == this) Machine().ChangeState<ReloadState>();
    }

private:
    float timer_ = 0;
};

AnimatorView::StatePtr FTUEDialog::GetOpenedState() {
    auto state = std::make_unique<SayState>();
    sayState_ = state.get();
    return state;
}

void FTUEDialog::SetSentencesIds(std::vector<std::string> ids) {
    sentenciesIds_ = std::move(ids);
    sentenceIndex_ = -1;
    SetupNextSentence();
}

void FTUEDialog::SetupNextSentence() {
    if (++sentenceIndex_ >= std::ssize(sentenciesIds_)) return;
    const std::string& id = sentenciesIds_[static_cast<std::size_t>(sentenceIndex_)];
    dialog->SetIdWithArgs("gui", id, Args);

    const auto beginsCharacter = [](unsigned char byte) { return (byte & 0xc0) != 0x80; };
    const auto characters = std::ranges::count_if(Localisation::GetLocaleText("gui", id), beginsCharacter);
    duration_ = std::max(10.0f, durationPerChar * static_cast<float>(characters) + 1);
}

void FTUEDialog::NextSentence() {
    if (sentenceIndex_ + 1 >= std::ssize(sentenciesIds_)) return Close();
    SetupNextSentence();
    if (sayState_) sayState_->Reload();
}

void FTUEDialog::SetImage(SceneObject* portrait) {
    if (image_) image_->Destroy();
    image_ = portrait;
    imageParent->Parent()->SetActive(portrait != nullptr);
    if (!portrait) return;
    portrait->SetParent(imageParent.Get());
    portrait->Place().Fill();
    portrait->Place().SetLocalScale({1, 1, 1});
    portrait->Place().SetLocalRotation({});
}

void FTUEDialog::SetScreenPosition(Vec2 position) {
    Utilities::SetAtScreenPosition(Object(), position);
}

ELEMENT(FTUEDialog).With<CanvasGroup>().Value("durationPerChar", &FTUEDialog::durationPerChar);

}  // namespace Korrund
