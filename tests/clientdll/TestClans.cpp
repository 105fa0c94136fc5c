// The rules of clans, tested with players without phones.

#include <gmock/gmock.h>

#include <cmath>
#include <map>
#include <ranges>

#include "Tovrenn.Contract/requests/Clans.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/Clans.h"
#include "clientdll/Changes.h"
#include "clientdll/CommunityServer.h"
#include "clientdll/Pushes.h"
#include "clientdll/Request.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/ClanChest.h"
#include "clientdll/clans/ClanNumbers.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/clans/Members.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"
#include "clientdll/rankings/Tournaments.h"
#include "tests/clientdll/OpenWorld.h"

namespace Korrund {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

// "owner" has founded the public clan "Reed Beds".
class Clans : public testing::Test, public OpenWorld {
protected:
    void SetUp() override {
        ASSERT_EQ(Ask("owner", Requests::CreateClan, Form("Reed Beds")), "Success");
        clan = Status("owner").id;
    }
    void TearDown() override { EXPECT_THAT(faults, IsEmpty()); }

    static ClanCreationData Form(const std::string& name, const std::string& type = "Public") {
        return {name, "Welcome", 0, type, "DE", "round", "frog", "3A0"};
    }
    // Returns the player's id. A new player is created old enough for clans.
    std::string Id(const std::string& user) {
        std::string dbid;
        Do([&] {
            Player& player = PlayerOf(user);
            player.document.level = 2;
            dbid = player.document.dbid;
        });
        return dbid;
    }
    template <class Body, class Answer>
    Answer AnswerTo(const std::string& user, const Rpc<Body, Answer>& rpc, const std::type_identity_t<Body>& body) {
        std::string json;
        Do([&, dbid = Id(user)] { json = ActAs(world, dbid, rpc.name, BodyText(body))->json; });
        return FromJson<Answer>(json);
    }
    template <class Body>
    std::string Ask(const std::string& user, const Rpc<Body>& rpc, const std::type_identity_t<Body>& body = {}) {
        return AnswerTo(user, rpc, body).result;
    }
    std::string Act(const std::string& actor, const char* action, const std::string& target, const char* role = "") {
        return Ask(actor, Requests::ClanAction, {clan, Id(target), action, role});
    }
    void Join(const std::string& user, EClanMemberType role = EClanMemberType::Normal) {
        Do([&, dbid = Id(user)] { Admit(world, *world.All<Clan>().Find(clan), *world.players.Find(dbid), role); });
    }
    Json Document(const std::string& user) { return Json::parse(DocumentText(world, *world.players.Peek(Id(user)))); }
    ClanStatusData Status(const std::string& user) { return FromJson<ClanStatusData>(Document(user)["clan"].dump()); }
    std::string LastText() { return NewestMessages(world, clan).back().text; }
    std::string Say(const std::string& user, const std::string& text) {
        std::string id;
        Do([&] { id = WriteMessage(world, clan, Id(user), text); });
        return id;
    }
    // The keys of all changes of this player's document by `work`.
    std::vector<std::string> ChangesFor(const std::string& user, const std::function<void()>& work) {
        const Json before = Document(user);
        work();
        std::vector<Change> changes;
        FindChanges({{"clan", before["clan"]}}, {{"clan", Document(user)["clan"]}}, "/game/player", changes);
        std::vector<std::string> keys;
        for (const Change& change : changes) keys.push_back(change.key.substr(std::size("/game/player/clan")));
        return keys;
    }

    std::string clan;
};

TEST_F(Clans, AreFoundedOnlyFromAValidFormAndPaidOnce) {
    const std::pair<std::function<void(ClanCreationData&)>, const char*> wrongs[] = {
        {[](auto& form) { form.name = "abc"; }, "ERROR_NAME_SHORT"},
        {[](auto& form) { form.name = "  abc  "; }, "ERROR_NAME_SHORT"},
        {[](auto& form) { form.name = "🐸🐸🐸🐸🐸🐸🐸🐸a"; }, "ERROR_NAME_LONG"},
        {[](auto& form) { form.name = "a \u00a0 b"; }, "ERROR_NAME_FORBIDDEN"},
        {[](auto& form) { form.name = "\u200b\u200b\u200b\u200b"; }, "ERROR_NAME_FORBIDDEN"},
        {[](auto& form) { form.name = "reed BEDS"; }, "ERROR_NAME_TAKEN"},
        {[](auto& form) { form.name = "\u0001 Reed Beds"; }, "ERROR_NAME_TAKEN"},
        {[](auto& form) { form.name = "Reed\u200d Beds"; }, "ERROR_NAME_TAKEN"},
        {[](auto& form) { form.name = "Reed \u00a0Beds \u200d"; }, "ERROR_NAME_TAKEN"},
        {[](auto& form) { form.description.resize(257, 'x'); }, "ERROR_DESC_LONG"},
        {[](auto& form) { form.badgeFrameId = "crown"; }, "BadgeLocked"},
        {[](auto& form) { form.badgeColor = "ZZZ"; }, "FAILED"},
        {[](auto& form) { form.country = "Any"; }, "FAILED"},
        {[](auto& form) { form.requiredMedals = 4000; }, "InsufficientMedals"}};
    for (const auto& [spoil, error] : wrongs) {
        ClanCreationData form = Form("Frog Pond");
        spoil(form);
        EXPECT_EQ(Ask("mira", Requests::CreateClan, form), error);
    }
    EXPECT_EQ(Status("mira").state, "Linked");
    EXPECT_EQ(Document("mira")["gold"], 500);
    EXPECT_EQ(Ask("mira", Requests::CreateClan, Form("Frog Pond")), "Success");
    EXPECT_EQ(Document("mira")["gold"], 200);  // the reward of the achievement
    EXPECT_EQ(Ask("mira", Requests::CreateClan, Form("Toad Pond")), "AlreadyInClan");

    EXPECT_EQ(Ask("mira", Requests::EditClan, Form("Toad Pond")), "ERROR_CLAN_CREATE_COOLDOWN");
    Skip(600);
    EXPECT_EQ(Ask("mira", Requests::EditClan, Form("Toad Pond", "Private")), "Success");
    const auto found = [&](const FindClansBody& filters) { return AnswerTo("x", Requests::FindClans, filters).clans; };
    EXPECT_THAT(found({{}, {}, {}, {}, {}, {}, "D po"}),
                ElementsAre(testing::Field(&ClanProfilData::name, "Toad Pond")));
    EXPECT_THAT(found({"Public", 1, 0, "", 1, 500, ""}), ElementsAre(testing::Field(&ClanProfilData::id, clan)));
    EXPECT_THAT(found({"Public", 20, 0, "", 1, 500, ""}), IsEmpty());
    EXPECT_THAT(found({"Public", 1, 0, "FR", 1, 500, ""}), IsEmpty());

    EXPECT_EQ(Ask("mira", Requests::LeaveClan), "Success");
    EXPECT_EQ(AnswerTo("x", Requests::FindClan, {"Toad Pond"}).result, "ClanNotFound");
    EXPECT_EQ(Ask("mira", Requests::JoinClan, {clan}), "JoinCooldown");
    EXPECT_EQ(Ask("mira", Requests::CreateClan, Form("Frog Pond")), "CreateCooldown");
    Skip(DaySeconds);
    EXPECT_EQ(Ask("mira", Requests::CreateClan, Form("Frog Pond")), "NotEnoughGold");
}

TEST_F(Clans, KeepApplicantsOutOfTheChatAndFromStrangersEyes) {
    Skip(600);
    ASSERT_EQ(Ask("owner", Requests::EditClan, Form("Reed Beds", "Private")), "Success");
    Join("normal");
    for (const char* applicant : {"mira", "theo"}) ASSERT_EQ(Ask(applicant, Requests::JoinClan, {clan}), "Success");
    const ClanData seen = *Status("mira").data;
    EXPECT_THAT(seen.chats, IsEmpty());
    EXPECT_THAT(seen.members, SizeIs(3));
    EXPECT_EQ(seen.clan->members, 2);
    EXPECT_EQ(Ask("mira", Requests::AddMsgClan, "hello"), "NotAMember");
    const auto shown = FromJson<ClanData>(AnswerCommunityRequest(world, "/profile/getclan", {{"id", clan}}).text);
    EXPECT_THAT(shown.members, SizeIs(2));
    EXPECT_THAT(shown.chats, IsEmpty());

    EXPECT_EQ(Act("normal", ClanActionBody::Accept, "mira"), "NoPermission");
    EXPECT_THAT(ChangesFor("mira", [&] { Act("owner", ClanActionBody::Accept, "mira"); }), ElementsAre("data", "usr"));
    EXPECT_THAT(LastText(), HasSubstr("member_accepted_clan"));
    for (int i = 3; i < 20; i++) Join("member" + std::to_string(i));
    EXPECT_EQ(Act("owner", ClanActionBody::Accept, "theo"), "IsFull");
    EXPECT_EQ(Act("owner", ClanActionBody::Kick, "theo"), "Success");
    EXPECT_EQ(Status("theo").id, "");
}

TEST_F(Clans, LetNobodyPushTheOthersMessagesOut) {
    Join("normal");
    const auto write = [&](const char* user) { return Ask(user, Requests::AddMsgClan, "hello"); };
    for (int i = 0; i < 20; i++) EXPECT_EQ(write("normal"), "Success");
    EXPECT_EQ(write("normal"), "TooManyMessages");
    EXPECT_EQ(write("owner"), "Success");
    Skip(61);
    EXPECT_EQ(write("normal"), "Success");
}

TEST_F(Clans, LetEachRoleDoWhatItMayAndNoMore) {
    using enum EClanMemberType;
    struct Case {
        EClanMemberType actor, target;
        const char* allowed;  // k: may kick; b: may ban; then the first letters of the roles that he may give
    };
    const Case cases[] = {{Owner, Owner, "kAMN"}, {Owner, Admin, "kbOMN"}, {Owner, Normal, "kbOAM"},
                          {Admin, Admin, ""},     {Admin, Master, "kN"},   {Admin, Normal, "kM"},
                          {Master, Normal, ""},   {Normal, Owner, ""}};
    for (const Case& test : cases) {
        std::string allowed;
        for (const std::string deed : {"kick-member", "ban-member", "Owner", "Admin", "Master", "Normal", "None"}) {
            Join("actor", test.actor);
            Join("target", test.target);
            const char* action = deed.ends_with("member") ? deed.c_str() : ClanActionBody::Change;
            if (Act("actor", action, "target", deed.c_str()) == "Success") allowed += deed[0];
        }
        EXPECT_EQ(allowed, test.allowed);
    }
    Skip(HourSeconds);
    ASSERT_EQ(Act("owner", ClanActionBody::Ban, "actor"), "Success");
    EXPECT_EQ(Document("actor")["mails"].dump(), R"([{"type":"ClanMsg","body":{"id":"clan_banned"}}])");
    EXPECT_EQ(Ask("actor", Requests::JoinClan, {clan}), "Banned");
}

TEST_F(Clans, PassToTheHighestInRankWhenTheOwnersAccountIsDeleted) {
    Join("normal");
    Join("master", EClanMemberType::Master);
    Do([&] { RemoveUser(world, "owner"); });
    const ClanData data = *Status("normal").data;
    EXPECT_THAT(data.members, SizeIs(2));
    EXPECT_EQ(data.GetMemberData(Id("master"))->type, "Owner");
    EXPECT_THAT(LastText(), HasSubstr("member_promote_clan"));
}

TEST_F(Clans, SimulatedLeadersDecideOnApplicationsOnceNoPersonCan) {
    Do([&] { Populate(world, 300), SetQuiet(world, true); });
    Skip(600);
    ASSERT_EQ(Ask("owner", Requests::EditClan, Form("Reed Beds", "Private")), "Success");
    Do([&] {
        std::vector<std::string> free = world.All<Inhabitant>().Keys();
        std::erase_if(free, [&](const std::string& dbid) { return BelongingOf(world, dbid).clan; });
        Admit(world, *world.All<Clan>().Find(clan), *world.players.Find(free.at(0)), EClanMemberType::Normal);
    });
    ASSERT_EQ(Ask("mira", Requests::JoinClan, {clan}), "Success");
    Skip(DaySeconds);
    EXPECT_FALSE(BelongingOf(world, Id("mira")).IsValid());
    Do([&] { RemoveUser(world, "owner"); });
    Skip(600);
    EXPECT_TRUE(BelongingOf(world, Id("mira")).IsValid());
}

TEST_F(Clans, ANewChatMessageReplacesTheOldestInTheDocument) {
    for (int i = 1; i < 50; i++) Join("member" + std::to_string(i));
    const std::string old = Say("member1", "old");
    for (int i = 0; i < 49; i++) Say("member2", std::to_string(i));
    const auto react = [&] { Ask("member2", Requests::ReactMsgClan, {"smile", old}); };
    EXPECT_THAT(ChangesFor("owner", react), ElementsAre("data/chats/0/reactions/-"));
    EXPECT_FALSE(IsNeeded(world, PushesAfter(world, Id("owner"), 0).back()));

    EXPECT_THAT(ChangesFor("owner", [&] { Say("member2", "#{"); }), ElementsAre("data/chats/0", "data/chats/-"));
    EXPECT_THAT(ChangesFor("owner", react), IsEmpty());
    EXPECT_TRUE(IsNeeded(world, PushesAfter(world, Id("owner"), 0).back()));

    // All messages have the same time, but the pages must not lose or repeat any.
    std::vector<ClanMessage> page = {Status("owner").data->chats.front()}, history;
    while (!page.empty()) {
        page = AnswerTo("owner", Requests::GetMsgsClan, {std::llround(page.back().time.epoch_time * 1000)}).chats;
        history.insert(history.end(), page.begin(), page.end());
    }
    ASSERT_THAT(history, SizeIs(51));
    EXPECT_EQ(history.front().id, old);
    EXPECT_THAT(history.front().reactions, IsEmpty());

    // After so many at once the phone can't know whether some are missing, and reads the chat again.
    const auto talk = [&](int lines) {
        return [=, this] {
            for (int i = 0; i < lines; i++) Say("member2", "hm");
        };
    };
    EXPECT_THAT(ChangesFor("owner", talk(49)), SizeIs(98));
    EXPECT_THAT(ChangesFor("owner", talk(50)), ElementsAre("data"));
}

TEST_F(Clans, OnlyAuthorsAndHigherRolesCanEditMessages) {
    Join("admin", EClanMemberType::Admin);
    Join("master", EClanMemberType::Master);
    const std::string notice = NewestMessages(world, clan).back().id, message = Say("master", "one");
    EXPECT_EQ(Ask("owner", Requests::EditMsgClan, {notice, ""}), "NoPermission");
    EXPECT_EQ(Ask("master", Requests::EditMsgClan, {Say("admin", "two"), ""}), "NoPermission");
    EXPECT_EQ(Ask("master", Requests::EditMsgClan, {message, std::string(257, 'x')}), "MessageTooLong");
    EXPECT_EQ(Ask("master", Requests::EditMsgClan, {message, "mine"}), "Success");
    EXPECT_EQ(Ask("admin", Requests::EditMsgClan, {message, "his"}), "Success");
    EXPECT_EQ(Ask("master", Requests::EditMsgClan, {message, "mine"}), "NoPermission");
    ASSERT_EQ(Ask("stranger", Requests::CreateClan, Form("Frog Pond")), "Success");
    EXPECT_EQ(Ask("stranger", Requests::EditMsgClan, {message, ""}), "MessageNotFound");
    EXPECT_EQ(Ask("owner", Requests::ReactMsgClan, {"no such emote", message}), "FAILED");
    EXPECT_EQ(Ask("owner", Requests::ReactMsgClan, {"smile", notice}), "NoPermission");
}

TEST_F(Clans, FillTheirChestWithStarsAndRewardWhoeverGaveEnough) {
    const auto win = [&](const std::string& user, int stars) {
        Do([&, dbid = Id(user)] {
            Player& player = *world.players.Find(dbid);
            Count(world, player, Action::WinStar, stars);
            for (const auto type : {ETournamentType::Daily, ETournamentType::Weekly})
                SetTournamentPoints(world, player, type, 0);  // otherwise the mails would contain their prizes
        });
        return Status("owner").data->clan->GetTotalSkulls();
    };
    Join("idle");
    Join("leaver");
    Join("lazy");
    Do([&] { world.All<Clan>().Find(clan)->profile.xp = 190; });
    Skip(DaySeconds);
    EXPECT_EQ(win("owner", 5), 0);  // no chest is running during the pause
    Skip(DaySeconds + 1);
    Join("late");
    EXPECT_EQ(win("late", 5), 0);  // new members can't take part yet
    Skip(DaySeconds);
    win("late", 43), win("owner", 4), win("lazy", 3), win("leaver", 50);
    Ask("leaver", Requests::LeaveClan);
    EXPECT_EQ(win("idle", 0), 100);

    Skip(3 * DaySeconds);
    const ClanProfilData profile = *Status("owner").data->clan;
    EXPECT_EQ(std::tuple(profile.xp, profile.level, profile.maxmembers), std::tuple(210, 1, 23));
    EXPECT_GT(profile.supply->GetStartTime(), world.Now());
    EXPECT_EQ(profile.GetContribution(Id("late"), world.Now()), 43);
    EXPECT_EQ(profile.GetTotalSkulls(), 0);  // of the next chest
    EXPECT_THAT(LastText(), HasSubstr("clan_lvl_up"));
    for (const char* user : {"idle", "late", "lazy", "leaver"}) EXPECT_EQ(Document(user)["mails"].dump(), "[]") << user;
    EXPECT_EQ(Document("owner")["mails"].dump(),
              R"([{"type":"ClanSupply","body":{"dogtags":100,"reward":7900,"medals":0}}])");
    const int gold = Document("owner")["gold"];
    Do([&, dbid = Id("owner")] { ActAs(world, dbid, Requests::DeleteMail.name, R"({"idx":0})"); });
    EXPECT_GT(Document("owner")["gold"], gold);
}

TEST_F(Clans, ComeAliveAroundAPersonUnlessTheWorldIsQuiet) {
    Do([&] { Populate(world, 300), SetQuiet(world, true); });
    const auto stay = [&, dbid = Id("owner")](int minutes) {
        for (; minutes > 0; minutes -= 10) {
            Do([&] { ForcePresence(world, dbid, true), CatchUpPlayer(world, *world.players.Find(dbid)); });
            Skip(600);
        }
        return *Status("owner").data;
    };
    EXPECT_THAT(stay(30).chats, SizeIs(1));
    Do([&] { SetQuiet(world, false); });
    for (const ClanMemberData& member : stay(30).members) Do([&] { ForcePresence(world, member.id, true); });
    const ClanData data = stay(60);
    EXPECT_GT(data.members.size(), 2u);
    EXPECT_THAT(data.chats, testing::Contains(testing::Field(&ClanMessage::type, "Normal")));

    EXPECT_EQ(Ask("owner", Requests::AddMsgClan, "Anybody there?"), "Success");
    Skip(10);
    EXPECT_NE(LastText(), "Anybody there?");

    // During an event for two, about every tenth action of the simulated players is to look for a partner.
    constexpr EntityId twoBoats = 9978;
    Do([&] { BringEventForward(world, twoBoats); });
    const auto seeksPartner = [&](const ClanMemberData& member) {
        return MatchRequestOf(world, member.id).type == "Event2vs2";
    };
    for (int look = 0; look < 400 && std::ranges::none_of(data.members, seeksPartner); look++) Skip(100);
    EXPECT_TRUE(std::ranges::any_of(data.members, seeksPartner));
}

TEST_F(Clans, TalkOnAfterTheirWorkHasFailed) {
    const std::string owner = Id("owner");
    Do([&] { Populate(world, 300), ForcePresence(world, owner, true); });
    for (const char* when : {"before", "after"}) {
        Do([&] { CatchUpPlayer(world, *world.players.Find(owner)); });
        Skip(DaySeconds);
        EXPECT_THAT(MessagesSince(world, clan, world.Now().AddSeconds(-DaySeconds / 2)), Not(IsEmpty())) << when;
        Do([&] { Unschedule(world, "StirClan", clan); });  // work that fails isn't repeated
    }
}

TEST_F(Clans, TalkForTwoWeeksBeforeALineComesBackAndMentionTheNews) {
    const std::string owner = Id("owner");
    Do([&] { Populate(world, 300); });
    constexpr int days = 25;  // a new season begins on one of them
    for (int day = 0; day < days; day++) {
        for (int visit = 0; visit < 6; visit++) {  // of ten minutes each
            Do([&] {
                GiveSkulls(world, *world.players.Find(owner), 10'000);
                ForcePresence(world, owner, true);
                CatchUpPlayer(world, *world.players.Find(owner));
            });
            Skip(600);
        }
        Do([&] { ForcePresence(world, owner, false); });
        Skip(DaySeconds - 3600);
    }
    std::map<std::string, double> said;
    std::vector<ClanMessage> messages = MessagesSince(world, clan, Time());
    for (const ClanMessage& message : messages | std::views::reverse) {
        if (message.Type() != EClanMessageType::Normal || message.text.starts_with("#{")) continue;
        const auto [place, isNew] = said.try_emplace(message.text, message.time.epoch_time);
        if (isNew) continue;
        EXPECT_GE(message.time.epoch_time, place->second + 14 * DaySeconds) << message.text;
        place->second = message.time.epoch_time;
    }
    EXPECT_GT(said.size(), 2u * days);
    const auto count = [&](const ClanNumbers::Lines& lines) {
        return std::ranges::count_if(lines, [&](const std::string& line) { return said.contains(line); });
    };
    EXPECT_THAT(count(ServerNumbers<ClanNumbers>().seasonBegins), testing::AnyOf(1, 2));
    EXPECT_GT(count(ServerNumbers<ClanNumbers>().chestFull), 0);
}

}  // namespace
}  // namespace Korrund
