/*
 * Ties the replay files on disk to the battlelogs in the player's document. On creation it sets up
 * the recorder, deletes replays whose match is no longer listed, and starts observing removed
 * battlelogs. Paths are built in steps from user folder to replay folder to file, and an empty
 * path from one step passes through the next as "no file".
 */
#include "Tovrenn.Runtime/match/replay/BattlelogManager.h"

#include <algorithm>
#include <cctype>

#include "Corvane.Recorder/RecorderManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"

namespace Korrund {
namespace {

// The servers' ids are used as file names for writing and deleting.
bool MayNameAFile(const std::string& id) {
    // Letters, digits, '-' and '_' pass, so "../x" fails on its dots and slash. The limit of 0x80
    // keeps the result independent of the locale.
    return !id.empty() && std::ranges::all_of(id, [](unsigned char c) {
        return c < 0x80 && (std::isalnum(c) || c == '-' || c == '_');
    });
}

std::filesystem::path MadeFolder(std::filesystem::path folder) {
    // The error code keeps create_directories from throwing; the path is returned even if the
    // folder couldn't be made.
    std::error_code toldByTheRecorder;
    std::filesystem::create_directories(folder, toldByTheRecorder);
    return folder;
}

// Not recursive. Files that can't be deleted are skipped.
template <class Keeps>
void DeleteReplaysIn(const std::filesystem::path& folder, const Keeps& keeps) {
    // Two codes, because a failed delete must not end the loop, which stops on `error`.
    std::error_code error, ignored;
    for (std::filesystem::directory_iterator file(folder, error), end; !error && file != end; file.increment(error))
        if (file->path().extension() == ".gz" && !keeps(file->path().stem().string()))
            std::filesystem::remove(*file, ignored);
}

}  // namespace

void BattlelogManager::Created() {
    PlayerSessionManager::Created();
    RecorderManager::SetReplayEnabled(RemoteConfigManager::GetValue<bool>("feature_replay"));
    RecorderManager::SetReplayPath(GetReplayPathForMatchId("replay"));
    DeleteUnlinkedReplays();
    DeleteReplaysIn(GetUserFolder(), [](const std::string&) { return false; });  // stored there by older versions
    observer_ = JsonDoc::Observe("/game/player/battlelogs/*", this, &BattlelogManager::OnDeleteBattlelog,
                                 EModificationType::Removed);
}

std::vector<Battlelog> BattlelogManager::GetBattlelogs() {
    return playerSession->playerDoc().battlelogs;
}

std::optional<Battlelog> BattlelogManager::GetBattlelog(const std::string& matchId) {
    const std::vector<Battlelog>& logs = playerSession->playerDoc().battlelogs;
    const auto log = std::ranges::find(logs, matchId, &Battlelog::id);
    return log == logs.end() ? std::nullopt : std::optional(*log);
}

// Gives "." while no player is known, and an empty path if the id can't name a file.
std::filesystem::path BattlelogManager::GetUserFolder() {
    const MetaPlayerData* player = playerSession->playerManager()->GetPlayerData();
    if (!player || player->playerId.empty()) return ".";
    return MayNameAFile(player->playerId) ? MadeFolder(PlayerPrefsManager::PlayerFolder(player->playerId)) : "";
}

std::filesystem::path BattlelogManager::GetReplaysFolder() {
    const std::filesystem::path user = GetUserFolder();
    // An empty user path is passed on, as appending to it would create "Replay" in the working
    // directory.
    return user.empty() ? user : MadeFolder(user / "Replay");
}

std::string BattlelogManager::GetReplayPathForMatchId(const std::string& matchId) {
    const std::filesystem::path folder = GetReplaysFolder();
    return folder.empty() || !MayNameAFile(matchId) ? "" : (folder / (matchId + ".gz")).string();
}

// Also false when the file doesn't exist or the id gives an empty path.
bool BattlelogManager::DeleteReplay(const std::string& matchId) {
    std::error_code error;
    return std::filesystem::remove(GetReplayPathForMatchId(matchId), error);
}

// A document without a list doesn't mean that there were no matches.
void BattlelogManager::DeleteUnlinkedReplays() {
    // Without a list GetBattlelog would find no match, and every replay would be deleted.
    if (DllUtil::JsonDocGet("/game/player/battlelogs").starts_with('['))
        DeleteReplaysIn(GetReplaysFolder(), [this](const std::string& id) { return GetBattlelog(id).has_value(); });
}

}  // namespace Korrund
