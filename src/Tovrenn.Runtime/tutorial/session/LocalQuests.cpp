/*
 * Derives the training progress from the tutorial step, keeps the list of completed achievements
 * in the player document and hands current player data to the preferences.
 */
#include "Tovrenn.Runtime/tutorial/session/LocalQuests.h"

#include <algorithm>

#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"

namespace Korrund {

// Every second step is a training; the others are visits of the lobby.
std::uint32_t LocalQuests::GetTrainingProgress() {
    // Steps 0, 1, 2 and 3 give 0, 1, 1 and 2. Clamping comes before the cast, so a negative step
    // counts as 0.
    return static_cast<std::uint32_t>(std::clamp<int>(session_.Document().tutorial->step, 0, TutorialCompleted) + 1) /
           2;
}

bool LocalQuests::IsAchievementCompleted(const std::string& name) {
    return std::ranges::count(session_.Document().tutorial->achievements, name) > 0;
}

void LocalQuests::SetAchievementCompleted(const std::string& name, std::function<void()> callback) {
    // Must be read before the name is added. A repeated name is not stored again and raises no
    // signal, but its callback still runs.
    const bool isNew = !IsAchievementCompleted(name);
    if (isNew) session_.Document().tutorial->achievements.push_back(name);
    if (callback) callback();
    if (isNew) onAchievementsChanged_();
}

Subscription LocalQuests::ListenAchievementsChanged(std::function<void()> callback) {
    return onAchievementsChanged_.Connect(std::move(callback));
}

void LocalQuests::UpdateLocalData() {
    session_.prefsManager()->SetPlayerData(*session_.playerManager()->GetPlayerData());
}

}  // namespace Korrund
