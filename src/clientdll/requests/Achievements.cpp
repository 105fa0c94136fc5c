#include <algorithm>

#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Contract/requests/Friends.h"
#include "base/Json.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Achieving.h"

namespace Korrund {
namespace {

constexpr std::size_t LongestAchievement = 64;

// The player has seen or done something for the first time.
void FtueComplete(Call& call, const FtueCompleteBody& body) {
    std::vector<std::string>& achievements = call.Me().achievements;
    if (body.name.empty() || body.name.size() > LongestAchievement) throw Refusal("no achievement is called so");
    if (body.name == PageAchievement || body.name == ChatAchievement) return Achieve(call.world, call.Me(), body.name);
    if (std::find(achievements.begin(), achievements.end(), body.name) == achievements.end())
        achievements.push_back(body.name);
}
REQUEST(FtueComplete)

void AddAchievements(World&, const Player& player, PlayerDocument& document) {
    std::string& json = document.achievements.text = "[";
    for (const std::string& name : player.achievements) {
        json += json.size() > 1 ? ",{" : "{";
        Corvane::WriteJsonText(json, name);
        json += R"(:{"progress":1}})";
    }
    json += "]";
}
DOCUMENT_PART(AddAchievements)

}  // namespace
}  // namespace Korrund
