#pragma once

#include <functional>
#include <initializer_list>
#include <memory>

namespace Korrund {

// Lets a screen show pending notices one by one. It runs a list of steps. A step that opens a popup or starts counting
// up makes the list wait; afterwards the list starts again with the first step.
//
//     StepList steps_{[this] { Refresh(); }};
//
//     void Refresh() {
//         if (HasFocus()) steps_.Walk({[this] { ShowPromotion(); }, [this] { CountMedals(); }});
//     }
//     void ShowPromotion() {
//         if (std::exchange(isPromoted_, false)) popup_.Show(std::make_shared<PromotionPresenter>(…), steps_.Wait());
//     }
class StepList {
public:
    using Step = std::function<void()>;
    enum class After { WalkAgain, Stay };

    explicit StepList(std::function<void()> refresh);  // `refresh` isn't called after the list was destroyed

    // Runs the steps until one makes the list wait, and returns whether all were run. Does nothing while the list is
    // waiting. When called from inside a step, the list refreshes again at the end of the frame. So it does while a
    // finger is down: a popup that opened between press and release would swallow the tap.
    bool Walk(std::initializer_list<Step> steps);

    // Makes the list wait until the returned function is called, or destroyed with all its copies, for example because
    // its popup was replaced. If that happens before the step has returned, the walk simply continues with the next
    // step.
    [[nodiscard]] std::function<void()> Wait(After after = After::WalkAgain);
    void RefreshLater();  // refreshes at the end of this frame
    bool IsWaiting() const;

private:
    struct State;
    class Hold;
    const std::shared_ptr<State> state_;
};

}  // namespace Korrund
