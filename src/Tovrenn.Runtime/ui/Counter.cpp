#include "Tovrenn.Runtime/ui/Counter.h"

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void Counter::Enabled() {
    StartRoutine(Run());
}

Corvane::Routine Counter::Run() {
    for (int number = count;; number--) {
        text->SetText(std::to_string(number));
        if (auto* animator = Object().Get<Corvane::Animator>())
            animator->SetTrigger(Corvane::GenerateNameHash("count"));
        if (number <= 0) break;
        co_await Corvane::Seconds(1);
    }
    Object().SetActive(false);
}

ELEMENT(Counter).Value("count", &Counter::count);

}  // namespace Korrund
