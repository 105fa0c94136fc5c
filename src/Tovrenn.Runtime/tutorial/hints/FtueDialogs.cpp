#include "Tovrenn.Runtime/tutorial/hints/FtueDialogs.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Screen.h"
#include "Tovrenn.Content/ContentInstancier.h"

namespace Korrund {

class FtueDialogs::PlayingState : public OpenedState {
public:
    void Begin() override {
        OpenedState::Begin();
        FtueDialogs& view = View<FtueDialogs>();
        view.activeCharacter_.reset();
        view.dialogs_ = view.Dialog;
        view.index_ = 0;
        view.isPlaying_ = true;
    }
    // Not in Begin(): without steps the view would close before this state has fully begun.
    void Reason() override {
        if (FtueDialogs& view = View<FtueDialogs>(); view.index_ == 0) view.NextStep();
    }
    void Back() override {
        if (const auto& box = View<FtueDialogs>().activeDialog_) box->Back();
    }
    void End() override {
        FtueDialogs& view = View<FtueDialogs>();
        view.isPlaying_ = false;
        view.ClearOperation();
        if (const auto box = std::exchange(view.activeDialog_, nullptr)) box->ForceClose();  // it was interrupted
    }
};

AnimatorView::StatePtr FtueDialogs::GetOpenedState() {
    return std::make_unique<PlayingState>();
}

void FtueDialogs::NextStep() {
    if (index_ >= dialogs_.size()) return Close();
    const DialogStep& step = dialogs_[index_++];
    const Vec2 usual{0.5f * static_cast<float>(Screen::Width()), 0.7f * static_cast<float>(Screen::Height())};
    Say(step.dialogType, step.character, step.sentences, step.setPosition ? step.screenPos : usual,
        [self = Ref<FtueDialogs>(this)] {
            if (self && self->isPlaying_) self->NextStep();
        });
}

FTUEDialog* FtueDialogs::GetDialog(EFTUEDialogType type) const {
    switch (type) {
        case EFTUEDialogType::Lobby:
            return lobbyDialog.Get();
        case EFTUEDialogType::Left:
            return leftDialog.Get();
        case EFTUEDialogType::Right:
            return rightDialog.Get();
    }
    return nullptr;
}

void FtueDialogs::Say(EFTUEDialogType dialogType, const std::string& character, std::vector<std::string> sentences,
                      Vec2 screenPos, std::function<void()> onDone) {
    const Ref<FTUEDialog> box = GetDialog(dialogType);
    const bool hasPortrait = box == activeDialog_ && character == activeCharacter_;
    activeDialog_ = box;
    if (dialogType == EFTUEDialogType::Lobby) box->SetScreenPosition(screenPos);
    box->Args = Args;
    box->SetSentencesIds(std::move(sentences));
    if (hasPortrait) return box->Open(std::move(onDone));

    // ClearOperation() also calls the callback of a cancelled load, which must not find an active dialog
    activeDialog_ = nullptr;
    ClearOperation();
    activeDialog_ = box;
    activeCharacter_ = character;
    const auto show = [self = Ref<FtueDialogs>(this), box, onDone = std::move(onDone)](SceneObject* portrait) {
        if (self && self->isPlaying_ && self->activeDialog_ == box) {
            box->SetImage(portrait);
            box->Open(onDone);
        } else if (portrait) {
            portrait->Destroy();
        }
    };
    if (character.empty()) return show(nullptr);
    const ContentInstancier::Loading loading = ContentInstancier::GetCardImage(character, show);
    imageOperation_ = loading;
    loading->Run();
}

FAKE_PRESENTER(FtueDialogs, [](FtueDialogs& view) {
    view.Args = {"Mira"};
    view.Dialog = {{{"training00_welcome", "training00_walk"}, "Vevoriro", EFTUEDialogType::Left},
                   {{"training00_burr"}, "commando", EFTUEDialogType::Right},
                   {{"training00_welcome"}, "Vevoriro"},
                   {{"training00_walk"}}};
})

}  // namespace Korrund
