#include <algorithm>

#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Contract/requests/Friends.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Achieving.h"

namespace Korrund {
namespace {

// Achievements that phones may report, besides the steps of the guide. All others are earned by playing.
constexpr std::string_view ToldByScreens[] = {"XPBooster", "FirstSeason", PageAchievement, ChatAchievement};

// The player has seen or done something for the first time.
void FtueComplete(Call& call, const FtueCompleteBody& body) {
    if (!StaticDataManager::FtueExists(body.name) && !std::ranges::count(ToldByScreens, body.name))
        throw Refusal("unknown achievement");
    Achieve(call.world, call.Me(), body.name);
}
REQUEST(FtueComplete)

void AddAchievements(World&, const Player& player, PlayerDocument& document) {
    std::string& json = document.achievements.text = "[";
    for (const std::string& name : player.achievements) {
        json += json.size() > 1 ? ",{" : "{";
        WriteJsonText(json, name);
        json += R"(:{"progress":1}})";
    }
    json += "]";
}
DOCUMENT_PART(AddAchievements)

}  // namespace
}  // namespace Korrund
