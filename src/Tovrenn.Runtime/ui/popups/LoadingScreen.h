#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// Covers the change between two parts of the game. It stays open while all other scenes are replaced.
class LoadingScreen : public AnimatorView {
public:
    Maybe<Gauge> filler;
    Ref<Label> procent;
    Maybe<Label> text;
    Ref<SceneObject> title, version, battle;
    PARTS(filler, procent, text, title, version, battle)

    float Progression() const { return filler ? filler->Value() : 0; }
    void SetProgression(float progression);  // `progression`: 0 to 1
    void SetText(const std::string& shown);
    void SetLeadsToBattle(bool leads);  // false: it looks like the start of the game

protected:
    void OnCreated() override;
};
VIEW(LoadingScreen);

}  // namespace Korrund
