#pragma once

#include <functional>
#include <optional>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/ui/ViewElement.h"
#include "Tovrenn.Runtime/tutorial/hints/DialogStep.h"
#include "Tovrenn.Runtime/tutorial/hints/FTUEDialog.h"
#include "base/Owned.h"

namespace Korrund {

// Plays its steps once it has opened, each in one of three boxes, and closes after the last. The back key moves on as a
// press does.
class FtueDialogs : public Corvane::AnimatorView {
public:
    using DialogStep = Korrund::DialogStep;
    using EFTUEDialogType = Korrund::EFTUEDialogType;

    Corvane::Ref<FTUEDialog> leftDialog, rightDialog, lobbyDialog;
    PARTS(leftDialog, rightDialog, lobbyDialog)

    // Both are set before it opens.
    std::vector<DialogStep> Dialog;
    std::vector<Corvane::Value> Args;  // for "{0}" … in every sentence

    // One step. `onDone` is called when its box has closed.
    void Say(EFTUEDialogType dialogType, const std::string& character, std::vector<std::string> sentences,
             Corvane::Vec2 screenPos, std::function<void()> onDone);
    FTUEDialog* GetDialog(EFTUEDialogType type) const;
    void ClearOperation() { imageOperation_ = nullptr; }  // a portrait that is on its way

private:
    class PlayingState;
    StatePtr GetOpenedState() override;
    void NextStep();

    std::vector<DialogStep> dialogs_;  // as they were when it opened
    std::size_t index_ = 0;            // of the next one
    bool isPlaying_ = false;
    std::optional<std::string> activeCharacter_;  // whose portrait the active box has
    Corvane::Ref<FTUEDialog> activeDialog_;
    Corvane::Owned<Corvane::LoadingOperation> imageOperation_;
};
VIEW(FtueDialogs);

}  // namespace Korrund
