#include <gtest/gtest.h>

#include "Tovrenn.Contract/ClanPayloads.h"
#include "base/Json.h"
#include "tests/clientdll/OpenWorld.h"

using namespace Korrund;

TEST(ClanRecords, ABadgesColoursAreThreeCharacters) {
    const std::pair<const char*, ClanLogoConfiguration> cases[] = {
        {"3A0", {3, 17, 0}}, {"ZZZ", {19, 19, 19}}, {"/01", {0, 0, 1}}, {"12", {}}, {"1234", {}}};
    for (const auto& [text, colours] : cases) EXPECT_EQ(ClanLogoConfiguration::FromString(text), colours) << text;
    EXPECT_EQ(ClanLogoConfiguration::FromString("3A0").ToString(), "3A0");
}

TEST(ClanRecords, AMessageReadsWhatItsTextCarries) {
    const auto parsed = [](const char* type, const char* text) {
        ClanMessage message;
        message.type = type;
        message.text = text;
        message.Parse();
        return message;
    };
    EXPECT_EQ(parsed("System", R"({"id": ""})").text, "");
    EXPECT_EQ(parsed("Encoded", "null").text, "");
    EXPECT_EQ(parsed("Normal", "{broken").text, "{broken");
    EXPECT_THROW(parsed("System", "{broken"), Corvane::Error);
    EXPECT_THROW(parsed("system", "{}"), Corvane::Error);
    EXPECT_FALSE(std::dynamic_pointer_cast<ClanUserDeck>(parsed("Encoded", R"({"type": "deck"})").encodedMessage));

    const auto match = std::dynamic_pointer_cast<MatchSystemMessage>(
        parsed("System",
               R"({"id": "member_duel_clan", "data": {"type": "ClanDuel", "teama": {"members": [{"id": "a"}]}}})")
            .systemMessage);
    ASSERT_TRUE(match);
    EXPECT_TRUE(match->data->winner == -1 && match->data->teama.members[0].human && !match->IsValid());

    const std::string text = Corvane::ToJson(ClanCoopRequest("hi", "a", "e", {9}, 791, 0));
    EXPECT_EQ(text, R"({"type":"coop","message":"hi","eventGuid":"e","team":[{"id":"a","hero":791,"skin":0,"stars":0,)"
                    R"("cards":[9],"human":true}],"eventTickets":-1,"eventTicketsMax":0})");
    const auto coop = std::dynamic_pointer_cast<ClanCoopRequest>(parsed("Encoded", text.c_str()).encodedMessage);
    ASSERT_TRUE(coop);
    for (const auto& [id, isTaken] : {std::pair("a", false), {"b", true}, {"c", false}}) {
        TeamMemberData member;
        member.id = id;
        EXPECT_EQ(coop->AddTeamMember(member), isTaken) << id;
    }
}

TEST(ClanRecords, SkullsCountForTheChestThatRunsOrElseTheLast) {
    OpenWorld data;
    const auto clan = Corvane::FromJson<ClanProfilData>(
        R"({"supply": {"start": {"epoch_time": 1000}, "donation": 2, "contributors": [{"id": "a", "dogtags": 5}],)"
        R"( "history": [{"id": "b", "dogtags": 7}]}})");
    const double end = 1000 + StaticDataManager::GetClanChestDuration();
    for (const auto& [seconds, runs] : {std::pair(1000.0, false), {1001, true}, {end - 1, true}, {end, false}}) {
        const auto now = Corvane::Time::FromSeconds(seconds);
        EXPECT_EQ(clan.GetContribution("a", now), runs ? 5 : 0) << seconds;
        EXPECT_EQ(clan.GetContribution("b", now), runs ? 0 : 7) << seconds;
    }
    EXPECT_EQ(clan.GetTotalSkulls(), 7);
}
