#pragma once

#include <string>

#include "Corvane.Runtime/foundation/sound/AudioPlayer.h"
#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// A short message above all other views, which disappears by itself: a copied deck, too little gold. A new message
// replaces the old one at once.
class FloatingAlert : public Component {
public:
    Ref<Label> message;
    Ref<ClipPlayer> messageAnimation;
    Ref<SceneObject> validationMark, failureMark;
    PARTS(message, messageAnimation, validationMark, failureMark)

    SoundEventPtr validationSound, failureSound;  // played by the AudioController beside it; optional

    static void Open();  // called when the game starts; the view stays open. Earlier messages are dropped
    static void ShowAlert(const std::string& message);
    static void ShowValidation(const std::string& message);
    static void ShowError(const std::string& message);
    static void ShowRefusal(const std::string& error);  // `error`: id of the refusal in the table "gui"

    void Created();

private:
    enum class Kind { Plain, Validation, Error };
    static void Show(const std::string& message, Kind kind);
    void ShowMessage(const std::string& shown, Kind kind);

    SoundEventSources sound_;
};

}  // namespace Korrund
