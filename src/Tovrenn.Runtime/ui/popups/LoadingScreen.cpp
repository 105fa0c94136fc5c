#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

#include "Engine/Scenes.h"
#include "base/Rounding.h"

namespace Korrund {

void LoadingScreen::OnCreated() {
    allowBackButton = false;
    SetText("");
    Scenes::KeepAcrossLoads(Object().OwnScene());
}

void LoadingScreen::SetProgression(float progression) {
    if (!filler) return;
    filler->SetValue(progression);
    procent->SetText(std::to_string(RoundToInt(progression * 100)) + "%");
}

void LoadingScreen::SetText(const std::string& shown) {
    if (text) text->SetText(shown);
}

void LoadingScreen::SetLeadsToBattle(bool leads) {
    title->SetActive(!leads);
    version->SetActive(!leads);
    battle->SetActive(leads);
}

}  // namespace Korrund
