#pragma once

#include <functional>
#include <optional>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/ui/ViewElement.h"
#include "Tovrenn.Runtime/tutorial/hints/DialogStep.h"
#include "Tovrenn.Runtime/tutorial/hints/FTUEDialog.h"
#include "base/Owned.h"

namespace Korrund {

// Shows its steps after opening, each in one of three speech boxes, and closes after the last one. The back key acts
// like a press.
class FtueDialogs : public AnimatorView {
public:
    using DialogStep = Korrund::DialogStep;
    using EFTUEDialogType = Korrund::EFTUEDialogType;

    Ref<FTUEDialog> leftDialog, rightDialog, lobbyDialog;
    PARTS(leftDialog, rightDialog, lobbyDialog)

    // Set both fields before opening.
    std::vector<DialogStep> Dialog;
    std::vector<Value> Args;  // replace "{0}" … in every sentence

    // Shows one step. `onDone` is called when its box has closed.
    void Say(EFTUEDialogType dialogType, const std::string& character, std::vector<std::string> sentences,
             Vec2 screenPos, std::function<void()> onDone);
    FTUEDialog* GetDialog(EFTUEDialogType type) const;
    void ClearOperation() { imageOperation_ = nullptr; }  // cancels a portrait that is still loading

private:
    class PlayingState;
    StatePtr GetOpenedState() override;
    void NextStep();

    std::vector<DialogStep> dialogs_;  // copy of Dialog, made when the view opened
    std::size_t index_ = 0;            // index of the next step
    bool isPlaying_ = false;
    std::optional<std::string> activeCharacter_;  // character whose portrait the active box shows
    Ref<FTUEDialog> activeDialog_;
    Owned<LoadingOperation> imageOperation_;
};
VIEW(FtueDialogs);

}  // namespace Korrund
