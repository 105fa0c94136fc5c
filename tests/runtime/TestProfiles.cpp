// The profile, the battle log, and the rules of the friends tab.

#include <gmock/gmock.h>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/community/battlelog/BattlelogData.h"
#include "Tovrenn.Runtime/community/friends/FriendRows.h"
#include "Tovrenn.Runtime/community/friends/Invitations.h"
#include "Tovrenn.Runtime/community/profile/PopupPlayerProfil.h"
#include "Tovrenn.Runtime/community/profile/SampleProfile.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

// Opens profiles from the lobby in one slot, so a test has to dispose of the slot before it looks
// at another player.
class Profiles : public LobbyVisit {
protected:
    PopupPlayerProfil* Open(const std::string& id, ProfileFrom from = ProfileFrom::Anywhere) {  // null when it closes
        ShowPlayerProfile(slot, Context(), id, from);
        // There are two ways to be done: the slot empties when the profile is refused, or the
        // loading sign goes away when it has arrived. The pointer returned below does not keep the
        // view alive, so it must not be used once the popup has closed.
        EXPECT_TRUE(FramesUntil([&] {
            const auto view = Shown<PopupPlayerProfil>();
            return slot.IsEmpty() || (view && !view->loading->IsActiveSelf());
        }));
        return slot.IsEmpty() ? nullptr : Shown<PopupPlayerProfil>().Get();
    }
    static bool IsShown(const Ref<Button>& button) { return button->Object().IsActiveSelf(); }

    const std::string zoe = "4ca63ea3eca8f63ee07d14dc";
    PopupSlot slot;
};

TEST_F(Profiles, AnIdThatNobodyHasClosesThePopup) {
    // If an id went into a query unescaped, "&x=1" or "#" would be cut off and Zoe's profile would
    // open. The empty id and the one of 50,000 letters are the ends of the range.
    for (const std::string& id :
         {std::string(), std::string("nobody"), zoe + "&x=1", zoe + "#", std::string(50'000, 'a')})
        EXPECT_EQ(Open(id), nullptr) << id.substr(0, 30);
    // The refusals before must not leave the slot unusable.
    EXPECT_NE(Open(zoe), nullptr);
}

TEST_F(Profiles, AFlaggedNameIsHiddenFromOthersAndMarkedForHimself) {
    // The name contains an open tag, which would act as markup if it reached the label unchanged.
    for (const char* command : {R"(player {"name": "<b>Moss"})", "flag <b>Moss", "flag Zoe"})
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command));
    Pass(0.2);
    const PopupPlayerProfil* own = Open(Player().dbid);
    ASSERT_TRUE(own);
    // The red mark is the game's own markup and stays whole at the end, while the tag from the
    // name must not stand at the start.
    EXPECT_THAT(own->playerName->Text(), testing::EndsWith("Moss <color=red>(reported)</color>"));
    EXPECT_THAT(own->playerName->Text(), testing::Not(testing::StartsWith("<b>")));
    EXPECT_TRUE(IsShown(own->editBtn) && !IsShown(own->battlelogBtn) && !IsShown(own->spectateBtn));
    // The pointer to the player's own profile is not to be used from here on.
    slot.Dispose();
    Pass(0.5);
    const PopupPlayerProfil* other = Open(zoe, ProfileFrom::Lobby);
    ASSERT_TRUE(other);
    EXPECT_EQ(other->playerName->Text(), "******");
    EXPECT_FALSE(IsShown(other->editBtn) || IsShown(other->battlelogBtn) || IsShown(other->xpBtn));
}

TEST_F(Profiles, MissingMembersOfARecordAreLeftEmpty) {
    PopupPlayerProfil* view = Open(zoe);
    ASSERT_TRUE(view);
    PlayerProfilData profile = SampleProfile();
    // A best count of 6000 is the first that shows the season group.
    for (const int best : {5999, 6000}) {
        profile.stats.medal_count_max = best;
        view->ShowProfile(zoe, profile, {});
        EXPECT_EQ(view->seasonGroup->IsActiveSelf(), best == 6000);
    }
    // A hero with a count of 0 is in the list but must not become the favourite.
    profile.stats.heroes = {{791, 0}};
    // The first card is the hero, so one card shows his button and leaves the other places empty.
    // The average cost has to be 0.0 even when there are no cards to divide by.
    for (const std::size_t cards : {1u, 0u}) {
        profile.player.cards.resize(cards);
        view->ShowProfile(zoe, profile, {});
        EXPECT_EQ(view->deckEnergyCost->Text(), "0.0");
        EXPECT_EQ(IsShown(view->deck->heroBtn), cards == 1);
        EXPECT_FALSE(view->deck->cards[0]->Object().IsActiveSelf() || IsShown(view->favoriteHeroBtn));
    }
    // Cards 2 and 3 both have 5, and the earlier one in the list wins.
    EXPECT_EQ(FavoriteOf(std::vector<CardCount>{{1, 2}, {2, 5}, {3, 5}}), 2u);
}

TEST_F(Profiles, TheLogShowsThePlayersSideFirst) {
    const auto player = [](const char* id, std::uint32_t team, int towers, bool human = true) {
        // The 4 and the 7 come back in the last check as card level and mastery.
        return BattlelogPlayer{towers, id, team, human, 4, 0, {{791, 7}}};
    };
    // The last member marks a name to be hidden, so Mira shows as asterisks even to herself.
    // Somebody without a profile, such as "gone", is called Unknown, while a player who is not
    // human keeps his id as his name.
    const std::vector<ExtendedPlayerProfil> profiles = {{"me", "Mira", {}, {}, true}, {"you", "Theo", {}, {}, false}};
    // With the fourth member false the towers are the scores as they stand, 2 and 1. With it true
    // they are converted: 2 and 3 towers become 0 and 3. In the last record the player comes after
    // Theo but is still put first on his side.
    const std::pair<Battlelog, const char*> cases[] = {
        {{"Ranking", "1", 1, true, {player("me", 0, 2), player("you", 1, 3)}}, "****** 0 Theo 3 "},
        {{"Ranking", "2", 1, false, {player("gone", 0, 1), player("me", 1, 2)}}, "****** 2 Unknown 1 "},
        {{"Ranking", "3", 255, true, {player("me", 0, 2), player("Bot", 1, 2, false)}}, "****** 1 Bot 1 "},
        {{"Ranked2vs2",
          "4",
          1,
          true,
          {player("A", 0, 1, false), player("you", 1, 2), player("B", 0, 1, false), player("me", 1, 1)}},
         "****** Theo 4 A B 1 "}};
    for (const auto& [record, expected] : cases) {
        const BattlelogData entry = BattlelogData::Of(record, "me", profiles);
        std::string told;
        for (const std::size_t side : {0u, 1u}) {
            for (const BattlelogPlayerData& one : entry.teams[side]) told += one.playerName + " ";
            told += std::to_string(entry.scores[side]) + " ";
        }
        EXPECT_EQ(told, expected);
        EXPECT_EQ(std::pair(entry.teams[0][0].deck[0].level, entry.teams[0][0].masteryLevel), std::pair(4, 7));
    }
}

TEST_F(Profiles, TheLargerRewardsEndWithTheFirstWeek) {
    // Three held quests give a line of four steps, the first of which counts as collected.
    const std::vector<QuestData> held = {{"b", 9741, 3, {}}, {"c", 9742, 3, {}}, {"d", 9743, 3, {}}};
    const Time created{1'000'000}, weekLater = created.AddSeconds(7 * 86400);
    // The larger rewards are half as much again: 20, 40, 60 and 120 become 30, 60, 90 and 180. The
    // end is exclusive, so they hold one second before the week is over but no longer at 604,800
    // seconds.
    for (const auto& [now, expected] :
         {std::pair(weekLater.AddSeconds(-1), "collected 30 ready 60 locked 90 locked 180 "),
          std::pair(weekLater, "collected 20 ready 40 locked 60 locked 120 ")}) {
        const FriendQuestLine line = FriendQuestLine::Of(held, created, now);
        std::string told;
        for (const FriendQuestStep& step : line.steps)
            told += std::string(EnumName(step.rewardStatus)) + " " + std::to_string(step.rewardData.quantity) + " ";
        EXPECT_EQ(told, expected);
        EXPECT_EQ(line.maniaEnd, weekLater);
    }
}

TEST(FriendRows, ThePlayerIsSortedInAmongThem) {
    const auto row = [](const char* name, int medals, bool online) {
        FriendData one;
        one.id = one.name = name, one.medals = medals, one.online = online;
        return one;
    };
    MetaPlayerData me;
    me.playerId = me.name = "M", me.medals = 300;
    std::vector<FriendData> rows = FriendRowsOf(
        {row("B", 500, false), row("a", 500, false), row("", 1, true), row("C", 900, false), row("D", 100, true)}, me,
        nullptr);
    // By medals C leads with 900; a and B are tied at 500 and go by name regardless of case, then
    // come M with 300 and D with 100. Otherwise those online come first, M among them, and medals
    // decide within each group.
    for (const auto& [byMedals, expected] : {std::pair(true, "CaBMD"), std::pair(false, "MDCaB")}) {
        SortFriends(rows, byMedals);
        std::string names;
        for (const FriendData& one : rows) names += one.name;
        EXPECT_EQ(names, expected);
    }
}

}  // namespace
}  // namespace Korrund
