/*
 * Fills the battle log popup and answers its buttons. On opening it takes the records from the
 * manager, requests the profiles of the human players in them, and builds the entries once the
 * profiles arrive. Replays and profiles can lead out of the log, in which case it closes itself
 * first; cards, deck copies and, by default, profiles open in slots above it.
 */
#include "Tovrenn.Runtime/community/battlelog/BattlelogPresenter.h"

#include <filesystem>

#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IBattlelogManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerProfilesCache.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void BattlelogPresenter::OnViewOpened() {
    untilClosed += view->onReplay.Connect([this](const std::string& matchId) { OnReplay(matchId); });
    untilClosed += view->onPlayerProfil.Connect([this](const std::string& playerId) { OnPlayerProfile(playerId); });
    untilClosed += view->onCopyDeck.Connect([this](const BattlelogPlayerData& player, Vec2 position) {
        OfferDeckCopy(tooltip_, Context(), CardIdsOf(player.deck), position);
    });
    untilClosed += view->onCardInfo.Connect([this](const BattlelogPlayerData& player, std::size_t index) {
        const PublicCard& card = player.deck.at(index);
        // Entry 0 is the hero. His entry carries the player's level, so his own is passed
        // separately; other cards get 0.
        ShowCardAtLevel(popup_, Context(), card.entity, card.level, index == 0 ? player.masteryLevel : 0, card.skin);
    });
    const std::vector<Battlelog> records = Session().battlelogManager()->GetBattlelogs();
    // The callback holds its own copy of the records, because it may run after this method has
    // returned. Tying the request to untilClosed ends it with the popup.
    untilClosed += PlayerProfilesCache::RequestBasicProfiles(
        HumansIn(records),
        [this, records](const PlayerProfilesCache::Profiles& profiles) { ShowLog(records, profiles); });
}

// The profiles are taken by value, since the player's own entry is changed or added below.
void BattlelogPresenter::ShowLog(std::span<const Battlelog> records, std::vector<ExtendedPlayerProfil> profiles) {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // Without player data an empty list is set, which also ends the loading display.
    if (!player) return view->SetBattlelogs({}, false);
    // The player's own name and picture come from his data: his cached profile may be missing or outdated.
    auto own = std::ranges::find(profiles, player->playerId, &ExtendedPlayerProfil::id);
    if (own == profiles.end()) {
        // Adding an element can move the vector's storage, so `own` has to take the iterator that
        // emplace returns.
        own = profiles.emplace(own);
        own->id = player->playerId;
    }
    own->name = player->name, own->profile.country = player->country;

    std::vector<BattlelogData> entries;
    // Walking backwards puts the record added last at the top of the list.
    for (auto record = records.rbegin(); record != records.rend(); ++record) {
        entries.push_back(BattlelogData::Of(*record, player->playerId, profiles));
        entries.back().hasReplay = !ReplayOf(record->id).empty();
    }
    view->SetBattlelogs(std::move(entries),
                        StaticDataManager::IsMasteryHeroUnlocked(static_cast<int>(player->maxmedals)));
}

std::string BattlelogPresenter::ReplayOf(const std::string& matchId) const {
    const std::string path = Session().battlelogManager()->GetReplayPathForMatchId(matchId);
    std::error_code unreadable;
    // With the error code, a path that can't be examined counts as no replay instead of throwing.
    return std::filesystem::exists(path, unreadable) ? path : "";
}

void BattlelogPresenter::OnReplay(const std::string& matchId) {
    // The file is looked up again, as it may have disappeared since the list was built. `path` is
    // a local and stays valid after Stop().
    const std::string path = ReplayOf(matchId);
    if (path.empty()) return;
    Stop();
    SetRequestedMatchType(ERequestedMatchType::Ranking);  // or the lobby would return to where he last watched a match
    PluginManager::EnterReplay(path);
}

void BattlelogPresenter::OnPlayerProfile(std::string playerId) {
    // Bots have an empty id and no profile to open.
    if (playerId.empty()) return;
    if (!onPlayerProfil_) return ShowPlayerProfile(popup_, Context(), std::move(playerId), ProfileFrom::Lobby);
    const auto show = onPlayerProfil_;  // a copy: Stop() may destroy this presenter
    Stop();
    show(playerId);
}

}  // namespace Korrund
