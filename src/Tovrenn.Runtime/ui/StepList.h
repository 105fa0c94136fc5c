#pragma once

#include <functional>
#include <initializer_list>
#include <memory>

namespace Korrund {

// Lets a screen show what is due, one thing at a time. It walks a list of steps; one that opens a popup or starts a
// count-up makes the list wait, and when that is over the walk begins anew.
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

    explicit StepList(std::function<void()> refresh);  // never called once the list is gone

    // From the first step, until one makes it wait; answers whether it came to the end. Does nothing while it waits.
    // Asked from inside a step, it refreshes once more at the end of the frame.
    bool Walk(std::initializer_list<Step> steps);

    // The list waits until the answer is called, or dropped with all its copies: a popup that is replaced holds nobody
    // up. When that happens before the step has returned, the walk just goes on with the next one.
    [[nodiscard]] std::function<void()> Wait(After after = After::WalkAgain);
    void RefreshLater();  // at the end of this frame
    bool IsWaiting() const;

private:
    struct State;
    class Hold;
    const std::shared_ptr<State> state_;
};

}  // namespace Korrund
