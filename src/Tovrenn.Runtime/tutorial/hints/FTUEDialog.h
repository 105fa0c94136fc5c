#pragma once

#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "base/Value.h"

namespace Korrund {

// A box in which somebody says sentences, one after the other. A press anywhere on the screen moves on, and so does
// time. After the last one it closes.
class FTUEDialog : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::SceneObject> imageParent;  // its parent takes room only while there is a portrait
    Corvane::Ref<Corvane::LocalizeText> dialog;
    PARTS(imageParent, dialog)

    float durationPerChar = 0.01f;     // seconds
    bool AutoClose = true;             // off: a sentence waits for the player
    std::vector<Corvane::Value> Args;  // for "{0}" … in every sentence

    // Ids of the table "gui". It starts over with the first.
    void SetSentenceID(std::string id) { SetSentencesIds({std::move(id)}); }
    void SetSentencesIds(std::vector<std::string> ids);
    void NextSentence();

    void SetImage(Corvane::SceneObject* portrait);  // the box owns it; null for none
    void SetScreenPosition(Corvane::Vec2 position);

private:
    class SayState;
    class ReloadState;
    StatePtr GetOpenedState() override;
    void SetupNextSentence();

    Corvane::Ref<Corvane::SceneObject> image_;
    std::vector<std::string> sentenciesIds_;
    int sentenceIndex_ = -1;
    float duration_ = 0;            // of the sentence on show
    SayState* sayState_ = nullptr;  // its machine owns it
};

}  // namespace Korrund
