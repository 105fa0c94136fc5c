/*
 * Runs the countdown as a routine that starts when the object is enabled and switches the object
 * off at the end.
 */
#include "Tovrenn.Runtime/ui/Counter.h"

#include <sstream>

#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void Counter::Enabled() {
    StartRoutine(Run());
}

Routine Counter::Run() {
    for (int number = count;; number--) {
        text->SetText(std::to_string(number));
        if (auto* animator = Object().Get<Animator>()) animator->SetTrigger(GenerateNameHash("count"));
        const auto index = static_cast<std::size_t>(number);
        // With "go one two", number 2 plays "two" and 10 plays nothing. A negative number turns
        // into a huge index and is silent too.
        if (auto* manager = SoundManager::Instance(); manager && index < sounds.size())
            sound_ = manager->PlayEvent(sounds[index]);
        // Leaves before the wait: a start at 3 takes three seconds, without a further one for 0.
        if (number <= 0) break;
        co_await Seconds(1);
    }
    Object().SetActive(false);
}

void Counter::SetSounds(const std::string& names) {
    std::istringstream words(names);
    for (std::string name; words >> name;) sounds.push_back(SoundEvent::Find(name));
}

ELEMENT(Counter).Value("count", &Counter::count).Value("sounds", &Counter::SetSounds);

}  // namespace Korrund
