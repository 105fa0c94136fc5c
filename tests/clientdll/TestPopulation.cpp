#include <gmock/gmock.h>

#include <map>
#include <set>

#include "Tovrenn.Contract/ClanColors.h"
#include "Tovrenn.StaticData/Items.h"
#include "clientdll/Connection.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/population/Clan.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Opponents.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"
#include "tests/clientdll/OpenWorld.h"
#include "tests/clientdll/Phone.h"

using namespace Korrund;
using testing::ElementsAre;

namespace {

struct PeopledWorld : OpenWorld {
    PeopledWorld() {
        Do([&] { Populate(world); });
    }

    std::vector<std::string> BestFirst() {
        std::vector<std::string> all = world.players.Keys();
        std::ranges::sort(all, {}, [&](const std::string& dbid) {
            const PlayerDoc& document = world.players.Peek(dbid)->document;
            return std::pair(-document.medals, std::string_view(document.name));
        });
        return all;
    }

    std::vector<PublicPlayer> Everybody() {
        std::vector<PublicPlayer> all;
        for (const std::string& dbid : BestFirst()) all.push_back(*LookUpPlayer(world, dbid));
        return all;
    }

    void ExpectLeaguesPeopled() {
        std::map<EntityId, int> leagues;
        for (const std::string& dbid : world.players.Keys()) leagues[world.players.Peek(dbid)->document.leagueid]++;
        const auto ladder = StaticDataManager::Leagues();
        for (const EntityId league : ladder) EXPECT_GE(leagues[league], 40) << league;
        EXPECT_GT(leagues[ladder.back()], 100);
        EXPECT_GT(leagues[ladder[0]] + leagues[ladder[1]] + leagues[ladder[2]], 750);
    }
};

PublicPlayer AsSeenBy(Phone& phone, const std::string& name) {
    phone.Frame();
    phone.told.clear();
    phone.Command("who \"" + name + '"');
    return Corvane::FromJson<PublicPlayer>(phone.Until("console ").substr(8));
}

std::vector<std::string> worked;

// The key "fail" throws after taking gold, and "chain" schedules more work.
void NoteWork(World& world, const std::string& key) {
    worked.push_back(key + " " + std::to_string(DayOf(world.Now()) - 22000));
    if (key == "chain") Schedule(world, "NoteWork", "chained", world.Now().AddSeconds(DaySeconds));
    if (key != "fail") return;
    world.players.Find(world.users.Find("mira")->player)->document.gold = 0;
    throw Corvane::Error("broken");
}
DUE_WORK(NoteWork)

// A minimal feature for this test: a player named "Patient" gets a gem at the time in his `questskip`.
int shareRuns = 0;
Corvane::Time PayThePatient(World& world, Player& player) {
    shareRuns++;
    const Corvane::Time due{static_cast<std::int64_t>(player.document.questskip)};
    if (player.document.name != "Patient" || due == Corvane::Time()) return Never;
    if (world.Now() < due) return due;
    player.document.questskip = 0;
    Give(world, player, StaticDataManager::GemsId, 1);
    return Never;
}
CATCH_UP(PayThePatient)

std::map<std::string, int>* drawnWins = nullptr;  // indexed by dbid; null unless a test collects them
void NoteDrawnDay(World&, Player& inhabitant, DrawnDay day) {
    if (drawnWins) (*drawnWins)[inhabitant.document.dbid] += day.wins;
}
ON_DRAWN_DAY(NoteDrawnDay)

}  // namespace

TEST(Population, HasAllKindsOfPlayersAndClans) {
    PeopledWorld open;
    open.ExpectLeaguesPeopled();
    std::set<std::string> names, countries;
    int inClans = 0, online = 0;
    for (const PublicPlayer& player : open.Everybody()) {
        names.insert(player.name);
        countries.insert(player.country);
        inClans += player.clan.has_value();
        online += player.online;
        ASSERT_THAT(player.name.size(), testing::AllOf(testing::Ge(3u), testing::Le(16u)));
        ASSERT_FALSE(player.heroes.empty());
        for (const PublicCard& card : std::span(player.cards).subspan(1)) {
            const auto* data = StaticDataManager::GetEntityComponent<GCard>(card.entity);
            ASSERT_TRUE(data && card.level <= StaticDataManager::GetCardMaxLevel(data->rarity));
            ASSERT_LE(StaticDataManager::GetEloForCard(card.entity), player.maxmedals) << player.name;
        }
    }
    EXPECT_EQ(std::pair(names.size(), countries.size()), std::pair(1500ul, 20ul));
    EXPECT_NEAR(inClans, 1000, 20);
    EXPECT_THAT(online, testing::AllOf(testing::Gt(50), testing::Lt(500)));

    std::map<std::string, int> kinds;
    for (const std::string& id : open.world.All<Clan>().Keys()) {
        const ClanData clan = *LookUpClan(open.world, id);
        const ClanProfilData& profile = *clan.clan;
        EXPECT_LE(profile.members, profile.maxmembers);
        EXPECT_EQ(profile.medals, clan.GetTotalMedals());
        EXPECT_EQ(std::ranges::count(clan.members, "Owner", &ClanMemberData::type), 1);
        EXPECT_GE(Contrast(profile.Config()), LeastContrast) << profile.name;
        const bool isFull = profile.members == profile.maxmembers;
        kinds[profile.type]++;
        kinds["full"] += isFull;
        kinds["small"] += profile.members < 10;
        kinds["open"] += !isFull && profile.type == "Public" && profile.requiredmedals == 0;
    }
    EXPECT_EQ(kinds["Public"] + kinds["Private"], 60);
    for (const char* kind : {"Public", "Private", "full", "small", "open"}) EXPECT_GE(kinds[kind], 5) << kind;
}

TEST(Population, LivesTheSameDaysAtOnceOrOneByOne) {
    constexpr int Days = 10;
    PeopledWorld stepwise;
    const std::string before = Corvane::ToJson(stepwise.Everybody());
    for (int day = 0; day < Days; day++) {
        stepwise.Skip(DaySeconds);
        stepwise.Skip(-3 * DaySeconds);  // no day is simulated twice
        stepwise.Skip(3 * DaySeconds);
    }
    const std::string after = Corvane::ToJson(stepwise.Everybody());
    PeopledWorld atOnce;
    atOnce.Do([&] { atOnce.world.Seed(77); });
    atOnce.Skip(Days * DaySeconds);
    EXPECT_TRUE(Corvane::ToJson(atOnce.Everybody()) == after);
    EXPECT_TRUE(before != after);

    atOnce.Do([&] { SetQuiet(atOnce.world, true); });
    const std::vector<std::string> ranking = atOnce.BestFirst();
    atOnce.Skip(2 * DaySeconds);
    EXPECT_EQ(atOnce.BestFirst(), ranking);
}

TEST(Population, TellsFeaturesOfEachDrawnDayOnce) {
    PeopledWorld open;
    std::map<std::string, int> wins;
    for (const PublicPlayer& player : open.Everybody()) wins[player.id] = player.stats.match_won;
    const std::map<std::string, int> before = wins;
    drawnWins = &wins;
    for (const int days : {2, -2, 3}) open.Skip(days * DaySeconds);
    drawnWins = nullptr;
    EXPECT_TRUE(wins != before);
    for (const PublicPlayer& player : open.Everybody()) ASSERT_EQ(wins[player.id], player.stats.match_won);
}

TEST(Population, SkippingAMonthAtOnceOrDayByDayGivesTheSameWorld) {
    PeopledWorld open, atOnce;
    for (int month = 0; month < 12; month++) {
        open.Do([&] {  // all in one transaction, because storing each day would take half a minute
            for (int day = 0; day < 31; day++) open.Skip(DaySeconds);
        });
        if (month > 0) continue;
        atOnce.Skip(31 * DaySeconds);
        EXPECT_TRUE(Corvane::ToJson(atOnce.Everybody()) == Corvane::ToJson(open.Everybody()));
    }
    open.ExpectLeaguesPeopled();
    for (const std::int64_t days : {100, 400, 8000}) {  // most of these days are skipped
        atOnce.Skip(static_cast<double>(days * DaySeconds));
        atOnce.ExpectLeaguesPeopled();
    }
    std::uintmax_t bytes = 0;
    for (const auto& file : std::filesystem::directory_iterator(open.folder.path)) bytes += file.file_size();
    EXPECT_LT(bytes, 50'000'000u);
}

TEST(Population, GivesOpponentsNearHimButNotHisLastFive) {
    PeopledWorld open;
    for (const int medals : {0, 1500, 7100, 20'000})
        open.Do([&] {
            Player& mira = open.PlayerOf("mira" + std::to_string(medals));
            SetMedals(mira, medals);
            std::vector<std::string> met;
            for (int match = 0; match < 20; match++) {
                const std::string dbid = ChooseOpponents(open.world, mira, 1).at(0);
                EXPECT_EQ(std::find(met.end() - std::min(match, 5), met.end(), dbid), met.end());
                met.push_back(dbid);
                const PublicPlayer other = *LookUpPlayer(open.world, dbid);
                EXPECT_TRUE(other.online && FindInhabitant(open.world, dbid));
                EXPECT_NEAR(other.medals, std::min(medals, 9000), medals > 9000 ? 700 : 150);
            }
        });
    EXPECT_EQ(open.BestFirst()[0], open.PlayerOf("mira20000").document.dbid);
}

TEST(Population, ActsThroughTheRequestsUnderTheirChecks) {
    PeopledWorld open;
    World& world = open.world;
    open.Do([&] {
        const std::string dbid = open.BestFirst()[0];
        EXPECT_TRUE(ActAs(world, dbid, "SetPlayerName", R"({"name": "an idiot"})")->isRefusal);
        world.players.Find(dbid)->document.gems = 50;
        EXPECT_FALSE(ActAs(world, dbid, "SetPlayerName", R"({"name": "Moss"})")->isRefusal);
        EXPECT_TRUE(ActAs(world, dbid, "DeleteMe", "")->isRefusal);  // refused: simulated players have no phone
        EXPECT_EQ(LookUpPlayer(world, dbid)->name, "Moss");
        const std::string moved = R"({"country": "FR", "avatar": ")" + LookUpPlayer(world, dbid)->avatar + "\"}";
        EXPECT_FALSE(ActAs(world, dbid, "EditProfile", moved)->isRefusal);
    });
}

TEST(Population, IsTheSameForTwoPhonesWhichSeeEachOther) {
    Phone home;
    Phone one(home.folder / "shared"), other(home.folder / "shared");
    one.Start();
    EXPECT_TRUE(one.Command("veteran"));  // the option must be set before the player is created
    NATIVE_CALL(one, EnterLoginScreen);
    NATIVE_CALL(one, UserIdLogin, "mira", "{}");
    one.Until("proxy lobby");
    EXPECT_EQ(one.Doc("/game/player/achievements/10/FtueComplete/progress"), "1");
    EXPECT_EQ(one.Doc("/game/player/gold"), "500");
    other.LogIn("jorunn");
    other.Command("quiet 1");
    other.Command("ladder 5000");
    const std::string row = other.Until("console ");
    const std::string name = row.substr(row.find('"') + 1, row.rfind('"') - row.find('"') - 1);
    for (const bool online : {true, false}) {
        one.Command("presence \"" + name + (online ? "\" 1" : "\" 0"));
        EXPECT_EQ(AsSeenBy(other, name).online, online);
    }
    EXPECT_EQ(Corvane::ToJson(AsSeenBy(one, name)), Corvane::ToJson(AsSeenBy(other, name)));

    // Changes that are made in this player's name elsewhere must reach his phone.
    one.Command(R"(mail {"type": "PlayerUpdate", "body": [{"val": 9, "res": 2}]})");
    EXPECT_TRUE(other.Command(R"(as Wayfarer DeleteMail {"idx": 0})"));
    EXPECT_FALSE(other.Command(R"(as Wayfarer DeleteMail {"idx": 0})"));
    EXPECT_THAT(one.Until("ItemsResult"), testing::HasSubstr(R"("id":112,"amount":9)"));
    EXPECT_EQ(one.Doc("/game/player/gems"), "109");

    other.Command("skip 600");
    for (int frame = 0; frame < 10; frame++) one.Frame();
    one.End();
    other.Command("skip 28");
    EXPECT_TRUE(AsSeenBy(other, "Wayfarer").online);
    other.Command("skip 3");
    EXPECT_FALSE(AsSeenBy(other, "Wayfarer").online);
}

TEST(CatchUp, DoesDueWorkOnceInOrderAndAtItsTime) {
    OpenWorld open;
    worked.clear();
    open.Do([&] {
        open.PlayerOf("mira");
        const auto plan = [&](const char* key, int days) {
            Schedule(open.world, "NoteWork", key, open.world.Now().AddSeconds(days * DaySeconds));
        };
        for (const auto& [key, days] :
             {std::pair("late", 1), {"late", 5}, {"chain", 1}, {"fail", 3}, {"off", 2}, {"far", 9}})
            plan(key, days);
        Unschedule(open.world, "NoteWork", "off");
    });
    for (const int days : {7, -7}) open.Skip(days * DaySeconds);
    EXPECT_EQ(Today(open.world), 22007);
    open.Skip(7 * DaySeconds);
    EXPECT_THAT(worked, ElementsAre("chain 1", "chained 2", "fail 3", "late 5"));
    EXPECT_THAT(open.faults, ElementsAre("NoteWork: broken"));
    EXPECT_EQ(open.PlayerOf("mira").document.gold, 500);
}

TEST(CatchUp, CatchUpRunsAtLoginAndWhenWorkIsDue) {
    const OpenWorld::Folder folder;
    Connection phone(folder.path);
    const auto logIn = [&] {
        phone.EnterLogin();
        phone.Login([](World& world) { return &FindOrAddUser(world, "mira"); }, "");
        while (!phone.Me()) phone.Trigger();  // until the world has caught up
    };
    const auto planIn = [&](double seconds) {
        const std::int64_t due = phone.Servers().Now().AddSeconds(seconds).milliseconds;
        phone.Execute(R"(player {"name": "Patient", "questskip": )" + std::to_string(due) + "}");
        phone.Trigger();
    };
    phone.PassTime(0);
    phone.Execute("skip " + std::to_string(HourSeconds - phone.Servers().Now().milliseconds / 1000 % HourSeconds));
    logIn();
    planIn(2);
    shareRuns = 0;
    for (int frame = 0; frame < 20; frame++) {
        EXPECT_EQ(std::pair(shareRuns, phone.document.Find("/game/player/gems")), std::pair(0, std::string("100")));
        phone.PassTime(0.1);
        phone.Trigger();
    }
    EXPECT_EQ(phone.document.Find("/game/player/gems"), "101");

    planIn(60);
    phone.LogOut();
    phone.PassTime(7 * DaySeconds);
    logIn();
    EXPECT_EQ(phone.document.Find("/game/player/gems"), "102");
}

TEST(CatchUp, AWorldOfAnEarlierBuildOpensAndIsPeopled) {
    Phone phone;
    phone.LogIn("mira");
    phone.Command(R"(player {"name": "Mira", "medals": 20000})");
    phone.End();
    phone.Sql(R"(DELETE FROM records WHERE tab NOT IN ('user', 'server') AND text NOT LIKE '%"loginid":"mira"%';)"
              R"(UPDATE records SET text = replace(text, ',"violent":false}', '}');)"
              "DROP INDEX ranks; ALTER TABLE records DROP COLUMN rank");
    phone.LogIn("jorunn");
    phone.Command("ladder 30000");
    EXPECT_EQ(phone.Until("console"), R"(console 20000 "Mira")");
    EXPECT_THAT(phone.Until("console"), testing::StartsWith("console 9"));
}
