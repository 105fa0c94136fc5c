#pragma once

#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "base/Value.h"

namespace Korrund {

// A speech box that shows sentences one by one. A press anywhere on the screen shows the next one, and so does a timer.
// It closes after the last one.
class FTUEDialog : public AnimatorView {
public:
    Ref<SceneObject> imageParent;  // its parent is hidden while there is no portrait
    Ref<LocalizeText> dialog;
    PARTS(imageParent, dialog)

    float durationPerChar = 0.01f;  // seconds
    bool AutoClose = true;          // false: each sentence waits for a press
    std::vector<Value> Args;        // replace "{0}" … in every sentence

    // Ids in the table "gui". Each call restarts with the first sentence.
    void SetSentenceID(std::string id) { SetSentencesIds({std::move(id)}); }
    void SetSentencesIds(std::vector<std::string> ids);
    void NextSentence();

    void SetImage(SceneObject* portrait);  // the box takes ownership; null removes the portrait
    void SetScreenPosition(Vec2 position);

private:
    class SayState;
    class ReloadState;
    StatePtr GetOpenedState() override;
    void SetupNextSentence();

    Ref<SceneObject> image_;
    std::vector<std::string> sentenciesIds_;
    int sentenceIndex_ = -1;
    float duration_ = 0;            // display time of the current sentence, in seconds
    SayState* sayState_ = nullptr;  // owned by the view's state machine
};

}  // namespace Korrund
