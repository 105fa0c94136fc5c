#include <gmock/gmock.h>

#include "Phone.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

using testing::HasSubstr;

class Collection : public testing::Test {
protected:
    Collection() { phone.LogIn("mira"); }
    void World(const std::string& command) {
        ASSERT_TRUE(phone.Command(command)) << command;
        phone.Frame();
    }
    std::string Ask(const std::string& request, const std::string& body) {
        phone.told.clear();
        phone.Send(request, body);
        return phone.Until(request + "Result");
    }
    std::string Mine(const std::string& path) {
        phone.Frame();
        return phone.Doc("/game/player/" + path);
    }

    Phone phone;
};

TEST_F(Collection, AnUpgradeIsPaidInFullOrNotMade) {
    const std::string card = Mine("cards/1/entity");
    EXPECT_FALSE(NATIVE_CALL(phone, UpgradeMetaCard, 0u)) << "the hero";
    EXPECT_FALSE(NATIVE_CALL(phone, UpgradeMetaCard, 99u));
    World("give " + card + " 50");
    World(R"(player {"gold": 19})");
    const std::string before = Mine("cards/1");
    EXPECT_FALSE(NATIVE_CALL(phone, UpgradeMetaCard, 1u));
    EXPECT_EQ(Mine("cards/1"), before);

    const int copies = std::stoi(Mine("cards/1/amount"));
    World("give Gold 1");
    EXPECT_TRUE(NATIVE_CALL(phone, UpgradeMetaCard, 1u));
    EXPECT_EQ(Mine("cards/1/level") + " " + Mine("gold") + " " + Mine("xp"), "1 0 8");  // 4 are from the tutorial
    EXPECT_EQ(std::stoi(Mine("cards/1/amount")), copies - 2);

    StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
    StaticDataManager::InitFromFile(2);
    World("give " + card + " 100000");
    World("give Gold 10000000");
    for (int upgrades = 0; upgrades < 100 && NATIVE_CALL(phone, UpgradeMetaCard, 1u); upgrades++) phone.Frame();
    EXPECT_EQ(std::stoi(Mine("cards/1/level")), StaticDataManager::GetCardMaxLevel(0)) << "the last one";
}

TEST_F(Collection, ADeckStaysOneHeroAndEightDifferentCards) {
    const std::string before = Mine("decks/1");
    const std::array<std::uint32_t, 3> refused[] = {{2, 1, 1}, {0, 1, 3}, {9, 1, 0}, {77, 1, 1}, {9, 5, 1}, {9, 1, 9}};
    for (const auto [slot, deck, position] : refused)
        EXPECT_FALSE(NATIVE_CALL(phone, AddMetaCardToDeck, slot, deck, position)) << slot << " at " << position;
    phone.Send("AddCardsToDeck",
               R"({"deckSlot":1,"cards":[{"cardSlot":9,"deckIndex":1},{"cardSlot":77,"deckIndex":2}]})");
    EXPECT_EQ(Mine("decks/1"), before) << "a copy is all or nothing";

    phone.Send("AddCardsToDeck", R"({"deckSlot":1,"cards":[{"cardSlot":2,"deckIndex":1},{"cardSlot":1,"deckIndex":2},
                                     {"cardSlot":77,"deckIndex":9}]})");
    EXPECT_EQ(Mine("decks/1/card2") + Mine("decks/1/card3"), "21");
    EXPECT_FALSE(NATIVE_CALL(phone, SetMetaActiveDeck, 5u));
    EXPECT_TRUE(NATIVE_CALL(phone, SetMetaActiveDeck, 4u));
    EXPECT_EQ(Mine("deck"), "4");
}

TEST_F(Collection, AHeroWearsOnlyOwnedSkinsOfHisOwn) {
    const std::string wear = R"({"id":9203,"deckSlot":0})";  // a skin of the hero Fenna
    World("give 1102");
    const auto fenna = static_cast<std::uint32_t>(std::stoi(Mine("cards/10/slot")));
    ASSERT_TRUE(NATIVE_CALL(phone, AddMetaCardToDeck, fenna, 0u, 0u));
    EXPECT_THAT(Ask("EditHeroSkin", wear), HasSubstr("FAILED"));
    World("give 9203");
    EXPECT_THAT(Ask("EditHeroSkin", R"({"id":9203,"deckSlot":1})"), HasSubstr("FAILED"));
    EXPECT_THAT(Ask("EditHeroSkin", wear), HasSubstr("Success"));
    ASSERT_TRUE(NATIVE_CALL(phone, AddMetaCardToDeck, 0u, 0u, 0u));
    EXPECT_EQ(Mine("decks/0/skin1"), "4294967295");
}

TEST_F(Collection, MasteryIsEarnedWithItsSurplusOrBought) {
    const std::string earn = R"({"id":791,"purchase":false})", buy = R"({"id":791,"purchase":true})";
    World("mastery 791 0 100000");
    EXPECT_THAT(Ask("IncMasteryLevel", earn), testing::Not(HasSubstr("true"))) << "not unlocked";
    World("medals 800");
    EXPECT_THAT(Ask("IncMasteryLevel", earn), HasSubstr("true"));
    EXPECT_THAT(std::stoi(Mine("mastery/heroes/0/xp")), testing::AllOf(testing::Gt(0), testing::Lt(100000)));

    World("mastery 791 1 0");
    World(R"(player {"gems": 0})");
    for (const std::string& body : {earn, buy})
        EXPECT_THAT(Ask("IncMasteryLevel", body), testing::Not(HasSubstr("true")));
    World("give Gems 1000");
    EXPECT_THAT(Ask("IncMasteryLevel", buy), HasSubstr("true"));
    EXPECT_EQ(Mine("mastery/heroes/0/lvl") + " " + Mine("mastery/heroes/0/xp"), "2 0");
    EXPECT_LT(std::stoi(Mine("gems")), 1000);
}

TEST_F(Collection, OnlyOwnedOrFreeCosmeticsCanBeWorn) {
    World("give 9302 1");
    const auto profile = [](const std::string& avatar) { return R"({"country":"DE","avatar":")" + avatar + "\"}"; };
    const struct {
        std::string request, body;
        bool isAccepted;
    } cases[] = {{"EditTowerSkin", R"({ "id":4294967295})", true}, {"EditTowerSkin", R"({ "id":9301})", true},
                 {"EditTowerSkin", R"({ "id":9302})", true},       {"EditTowerSkin", R"({ "id":9303})", false},
                 {"EditEmoteDeck", "[ 9001, 9002, 9001]", false},  {"EditProfile", profile("av_owl"), false}};
    for (const auto& [request, body, isAccepted] : cases)
        EXPECT_EQ(Ask(request, body).find("FAILED") == std::string::npos, isAccepted) << body;
    EXPECT_EQ(Mine("towerid"), "9302");

    World(R"(player {"created": 1806451200000})");
    EXPECT_THAT(Ask("EditProfile", profile("av_first")), HasSubstr("FAILED")) << "the beta was over";
    World(R"(player {"created": 1806451199999})");
    EXPECT_THAT(Ask("EditProfile", profile("av_first")), HasSubstr("Success"));
}

}  // namespace
}  // namespace Korrund
