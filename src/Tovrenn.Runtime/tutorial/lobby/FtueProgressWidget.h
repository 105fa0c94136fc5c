#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/ViewElement.h"

namespace Korrund {

// One marker of the row. Its animator has the states "empty", "current" and "complete". Changes made while it is
// inactive are applied when it is activated.
class FtueProgressStep : public Component {
public:
    void SetComplete() { JumpTo("complete"); }
    void SetCurrent() { JumpTo("current"); }
    void SetEmpty() { JumpTo("empty"); }
    void Complete() { Trigger("complete"); }  // these two play an animation
    void Progress() { Trigger("progress"); }

private:
    void JumpTo(std::string_view state);
    void Trigger(std::string_view trigger);
};

// A cursor on a marker. It moves to the next marker in step with its animator.
class FtueProgressCursor : public Component {
public:
    void PlaceOn(SceneObject& marker);
    void MoveTo(SceneObject& marker);

    void LateUpdate();
    void OnMoved() { from_ = nullptr; }  // called by its animator
    MESSAGES(OnMoved)

private:
    Ref<SceneObject> from_, on_;  // not points: the layout may not be ready
};

// Shows how many trainings the player has won: the template TrainingRow.
class FtueProgressWidget : public Component {
public:
    static constexpr std::uint32_t NoStep = 0xFFFFFFFF;

    Maybe<LocalizeText> stepName;
    Ref<LocalizeText> stepHint;
    std::vector<Ref<FtueProgressStep>> steps;
    Ref<FtueProgressCursor> cursor;
    PARTS(stepName, stepHint, steps, cursor)

    Signal<std::uint32_t> onProgress;  // sent a second after each change, with the step at that time

    std::uint32_t Step() const { return step_; }
    void SetStep(std::uint32_t step);  // the first value is shown at once and isn't sent to onProgress
    void Show();

private:
    void Initialize();
    void Transition();
    Routine Report();

    std::uint32_t step_ = NoStep;
};

}  // namespace Korrund
