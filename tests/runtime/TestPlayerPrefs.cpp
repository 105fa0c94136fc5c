/*
 * Checks how a player's preferences are read from and written to files. The fixture gives each
 * test an empty folder of its own and makes it the current one, because the files have relative
 * paths. Open stands for a new start of the game: whatever a second call returns must have come
 * from the disk or from the defaults. By comparing an object that is still open with a newly
 * opened one, the tests tell changes in memory from saved ones.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <sstream>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Engine/Platform.h"
#include "Engine/Preferences.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "base/DebugLogger.h"
#include "base/Files.h"

namespace Korrund {
namespace {

class PlayerPrefs : public testing::Test {
protected:
    // The folder becomes current before the preferences are reset, and the language is set before
    // a test opens anything, since a new player takes it from the device.
    PlayerPrefs() {
        std::filesystem::create_directories(folder);
        std::filesystem::current_path(folder);
        Preferences::Reset();
        Platform::Facts().language = "de";
        player.playerId = "mira";
        player.gold = 70;
        rewards.rewards[2].assetId = "chest";
    }
    ~PlayerPrefs() override {
        Platform::Reset();
        Preferences::Reset();
        DebugLogger::Reset();
        // The process leaves the folder before it is removed.
        std::filesystem::current_path("/");
        std::filesystem::remove_all(folder);
    }
    // The player, the rewards and the progress of 3 are what a player without a file begins with.
    PlayerPrefsManager Open() const { return {player, rewards, 3}; }

    // The process id keeps test programs that run at the same time out of each other's folders.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("mirevale-prefs-" + std::to_string(getpid()));
    MetaPlayerData player;
    MetaRewardsData rewards;
};

TEST_F(PlayerPrefs, ANewPlayerBeginsWithDefaultsThatAreWrittenAtOnce) {
    Open();
    const std::string text = ReadFile("players/mira.json").value_or("");
    EXPECT_EQ(text.find("null"), std::string::npos) << text;
    // The default is changed after the first opening, so the 70 below can have come only from the
    // file.
    player.gold = 0;
    const PlayerPrefsManager again = Open();
    EXPECT_EQ(again.PlayerData().gold, 70u);
    EXPECT_EQ(again.RewardsData().rewards[2].assetId, "chest");
    EXPECT_EQ(again.FtueProgress(), 3u);
    EXPECT_EQ(again.EmoteDeck().size(), 4u);
    EXPECT_EQ(again.LastSpectateMaxMedals(), -1);
    EXPECT_EQ(again.Language(), SystemLanguage::German);
    EXPECT_TRUE(again.Sound() && again.PersonalizedAd() && again.Vibration() && again.LanguageFiltering());
}

TEST_F(PlayerPrefs, MissingMembersOfAFileGetTheirDefaults) {
    // Both groups are missing here, so the given player and progress are used, yet the advertising
    // switch is off, unlike for a new player. Opening the file doesn't rewrite it.
    WriteFile("players/mira.json", "{}");
    const PlayerPrefsManager empty = Open();
    EXPECT_EQ(empty.PlayerData().gold, 70u);
    EXPECT_EQ(empty.FtueProgress(), 3u);
    EXPECT_TRUE(empty.Sound());
    EXPECT_FALSE(empty.PersonalizedAd());
    EXPECT_EQ(ReadFile("players/mira.json"), "{}");

    // Here the groups exist and their missing members get plain values: the progress is 0 instead
    // of 3 and the sound is off. The empty player data counts as present and gives 0 gold, while
    // the absent rewards are still taken from the given ones.
    WriteFile("players/mira.json", R"({"settings":{},"localData":{"playerData":{},"emoteDeck":[],"clanLevel":4}})");
    const PlayerPrefsManager partial = Open();
    EXPECT_FALSE(partial.Sound());
    EXPECT_TRUE(partial.Vibration());
    EXPECT_EQ(partial.ControlScheme(), EControlScheme::dragAndDrop);
    EXPECT_EQ(partial.Language(), SystemLanguage::German);
    EXPECT_EQ(partial.PlayerData().gold, 0u);
    EXPECT_EQ(partial.RewardsData().rewards[2].assetId, "chest");
    EXPECT_TRUE(partial.EmoteDeck().empty());
    EXPECT_EQ(partial.FtueProgress(), 0u);
    EXPECT_EQ(partial.LastClanLevel(), 4);
    EXPECT_EQ(partial.LastSpectateMinMedals(), -1);
}

TEST_F(PlayerPrefs, AnUnreadableFileIsKept) {
    // The last text is valid JSON with a value of the wrong type, which counts as unreadable too.
    // The old content moves to a second file, and a new one with defaults takes its place.
    for (const char* broken : {"", "null", R"({"settings":{"lowFps":tr)", R"({"settings":{"lowFps":"yes"}})"}) {
        WriteFile("players/mira.json", broken);
        EXPECT_TRUE(Open().Sound());
        EXPECT_EQ(ReadFile("players/mira.json.unreadable"), broken);
        EXPECT_NE(ReadFile("players/mira.json"), broken);
    }
    // If the unreadable file can't be moved away, it must not be overwritten.
    std::filesystem::remove("players/mira.json.unreadable");
    // Makes a folder of that name with something in it, so the unreadable file can't be moved
    // there.
    WriteFile("players/mira.json.unreadable/taken", "");
    WriteFile("players/mira.json", "{");
    EXPECT_FALSE(Open().Save());
    EXPECT_EQ(ReadFile("players/mira.json"), "{");
}

TEST_F(PlayerPrefs, WorkWithoutTheirFolderUntilItIsBack) {
    std::filesystem::create_symlink("players", "players");  // a link to itself: every access to the folder fails
    PlayerPrefsManager preferences = Open();
    preferences.SetLastClanLevel(4);
    EXPECT_FALSE(preferences.Save());
    std::filesystem::remove("players");
    // The same object must succeed now, so the value set during the failure was kept in memory.
    EXPECT_TRUE(preferences.Save());
    EXPECT_EQ(Open().LastClanLevel(), 4);

    // The argument is a player's id and not a file name, so the file of "mira" must remain.
    PlayerPrefsManager::DeletePlayer("mira.json");
    EXPECT_EQ(Open().LastClanLevel(), 4) << "that was somebody else";
}

// These names are stored in files on players' devices.
TEST_F(PlayerPrefs, KeepTheirNames) {
    Open();
    const std::string text = ReadFile("players/mira.json").value_or("");
    std::istringstream names(
        "localData heroMasteries playerData rewardsData activeQuestsList questProgress starroad warpassdata "
        "topQuestData ftueProgress lastCardGuid lastEmoteGuid lastSkinGuid lastTowerSkinGuid lastEventOfferGuid "
        "lastSupplyID lastSpecialOffers lastNewSpecialOffer lastNewSpecialOfferTime lastChatMessageSeenTimestamp "
        "fortuneChestGuid cardInfoOpenOnPreview lastSpectateMaxMedals lastSpectateMinMedals skinSettings clanLevel "
        "clanId contribution emoteDeck lastBattlepassId lastSeenEventsTimeStamp openEventData matchPlayedSinceLastAd "
        "userWalletAddress mineBotsShowHistory tryHero trySkin tryOverLeagueInfo isTraining isEventMatch settings "
        "lowFps sound music personalizedAd showDamage replay language inviteUri trainingDifficulty controlScheme "
        "chatMuted languageFiltering lastBattlepassScreen vibration");
    std::size_t at = 0;
    // Each search starts where the last name was found, so the order is checked as well. The
    // quotes and the colon keep "language" from matching "languageFiltering".
    for (std::string name; names >> name;) ASSERT_NE(at = text.find('"' + name + "\":", at), text.npos) << name;
}

TEST_F(PlayerPrefs, AnIdThatIsNoFileNameTouchesNoFile) {
    for (const char* id : {"", "..", "../mira", "a/b"}) {
        player.playerId = id;
        PlayerPrefsManager preferences = Open();
        // The setting still works in memory, although it can't be saved under such an id.
        preferences.SetLimitFPS(true);
        EXPECT_FALSE(preferences.Save()) << id;
        EXPECT_TRUE(preferences.LimitFPS());
    }
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(PlayerPrefs, FilesOfOlderVersionsAreFoundInTheirOldFolder) {
    const std::string old = R"({"localData":{"clanLevel":4},"settings":{}})";
    WriteFile("mira.json", old);
    EXPECT_EQ(Open().LastClanLevel(), 4);
    EXPECT_FALSE(ReadFile("mira.json"));
    // Once the file has moved to the new folder, another one in the old place must not replace it.
    WriteFile("mira.json", "{}");
    EXPECT_EQ(Open().LastClanLevel(), 4);

    // This player's old file would have the same name as a file of the device. None of the three
    // contents are preferences, so the file must be left where it is, unchanged.
    for (const char* device : {R"({"user":"u1"})", R"([{"key":"sfx_sound","integer":0}])", "{"}) {
        WriteFile("identity.json", device);
        // Without the file of the previous round, the old folder is searched again.
        std::filesystem::remove("players/identity.json");
        player.playerId = "identity";
        EXPECT_TRUE(Open().Save());
        EXPECT_EQ(ReadFile("identity.json"), device);
    }
}

TEST_F(PlayerPrefs, TheDeviceRemembersTheLanguage) {
    Open().SetLanguage(SystemLanguage::Arabic);
    // Drops what is held in memory, so the language has to be read from the device's storage.
    Preferences::Reset();
    EXPECT_EQ(PlayerPrefsManager::DefaultLanguage(), SystemLanguage::Arabic);
    // A stored number that isn't accepted as a language leads to English, not to the device's
    // German.
    DeviceKeys::DefaultLanguage.Set(40);
    EXPECT_EQ(PlayerPrefsManager::DefaultLanguage(), SystemLanguage::English);
}

TEST_F(PlayerPrefs, OnlyANewHeroIsSavedAtOnce) {
    PlayerPrefsManager preferences = Open();
    // The largest 32-bit number means that no skin was chosen for this hero.
    EXPECT_EQ(preferences.GetLastSkinForHero(7), 4294967295u);
    preferences.SetLastSkinForHero(1, 7);
    // The first number is the skin, the second the hero. The hero's first entry is written at
    // once; this change stays in memory, so a new opening still finds skin 1.
    preferences.SetLastSkinForHero(2, 7);
    EXPECT_EQ(preferences.GetLastSkinForHero(7), 2u);
    EXPECT_EQ(Open().GetLastSkinForHero(7), 1u);

    HeroMasteryData mastery;
    mastery.id = 9, mastery.xp = 111;
    preferences.SetHeroMasteryData(mastery);
    mastery.xp = 222;
    preferences.SetHeroMasteryData(mastery);
    // The 222 is not in the file yet, as the hero was already known when it was set. The brackets
    // show that the list ends with this entry, so no second one was added.
    EXPECT_THAT(ReadFile("players/mira.json").value_or(""), testing::HasSubstr(R"("xp":111}])"));
    preferences.SetHeroXp(9, 333);
    preferences.SetLastNewSpecialOfferTime(1700000000);
    EXPECT_TRUE(preferences.Save());
    EXPECT_THAT(ReadFile("players/mira.json").value_or(""), testing::HasSubstr(R"("xp":333}])"));
    EXPECT_EQ(Open().GetLastSkinForHero(7), 2u);
    EXPECT_EQ(Open().LastNewSpecialOfferTime(), 1700000000);
}

}  // namespace
}  // namespace Korrund
