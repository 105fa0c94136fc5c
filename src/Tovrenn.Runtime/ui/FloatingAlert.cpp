/*
 * Sends each message to a single alert view. Created registers the view in openAlert, through
 * which the static functions reach it. The kind of the message then decides its sound, its mark
 * and its plate.
 */
#include "Tovrenn.Runtime/ui/FloatingAlert.h"

#include "Corvane.Runtime/ui/behaviours/AudioController.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Runtime/ui/Refusal.h"

namespace Korrund {
namespace {

Ref<FloatingAlert> openAlert;

}  // namespace

void FloatingAlert::Created() {
    openAlert = this;
    // The view has to outlast changes of scene, because openAlert is set only in Created.
    Scenes::KeepAcrossLoads(Object().OwnScene());
    messageAnimation->Object().SetActive(false);
}

void FloatingAlert::Open() {
    // Once the view has registered itself, further calls do nothing.
    if (!openAlert) Scenes::Load("alert", LoadMode::Add);
}

void FloatingAlert::ShowAlert(const std::string& message) {
    Show(message, Kind::Plain);
}
void FloatingAlert::ShowValidation(const std::string& message) {
    Show(message, Kind::Validation);
}
void FloatingAlert::ShowError(const std::string& message) {
    Show(message, Kind::Error);
}
void FloatingAlert::ShowRefusal(const std::string& error) {
    ShowError(RefusalText(error));
}

void FloatingAlert::Show(const std::string& message, Kind kind) {
    if (openAlert) openAlert->ShowMessage(message, kind);
}

void FloatingAlert::ShowMessage(const std::string& shown, Kind kind) {
    auto* const audio = Object().Get<AudioController>();
    if (audio && kind != Kind::Plain) sound_ = audio->PlaySound(kind == Kind::Error ? failureSound : validationSound);
    validationMark->SetActive(kind == Kind::Validation);
    failureMark->SetActive(kind == Kind::Error);
    messageAnimation->Object().Get<Panel>()->SetPlate(Theme::FindPlate(kind == Kind::Error ? "alert.error" : "alert"));
    message->SetText(shown);
    // Stopping first lets a message that interrupts another one play its animation anew. The
    // object is switched on before playing, since Created left it inactive.
    messageAnimation->Stop();
    messageAnimation->Object().SetActive(true);
    messageAnimation->Play();
}

ELEMENT(FloatingAlert)
    .Value("validationSound", &FloatingAlert::validationSound)
    .Value("failureSound", &FloatingAlert::failureSound);

}  // namespace Korrund
