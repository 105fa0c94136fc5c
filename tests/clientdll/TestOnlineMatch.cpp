#include <gtest/gtest.h>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"
#include "clientdll/match/OnlineMatch.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

// Two heroes with their side towers. Each player has eight copies of the same card.
class OnlineMatchTest : public testing::Test {
protected:
    static constexpr EntityId Frog = 34, Boar = 45, Crow = 1016, OldWatch = 1017, Wyrm = 1036, Roots = 1025,
                              Hero = 1102;

    OnlineMatchTest() {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
        StaticDataManager::InitFromFile(2);
        FakeMatch::LoadPlacementPositions(*ReadFile(Places::GameData() / "placement.json"));
    }
    ~OnlineMatchTest() override { StaticDataManager::Reset(); }

    static MatchRecord Record(EntityId first, EntityId second, std::size_t seats = 2) {
        MatchRecord record;
        record.instance.mapId = 502;
        record.seed = 7;
        for (std::size_t seat = 0; seat < seats; seat++) {
            Contestant& contestant = record.contestants.emplace_back();
            contestant.data.owner = seat + 1;
            contestant.deck.fill({TeamOf(seat) ? second : first, 0});
            contestant.deck[0].id = Hero;
        }
        return record;
    }
    void Begin(const MatchRecord& record) {
        match = std::make_unique<OnlineMatch>(record);
        Run(OnlineMatch::Countdown + 10);
    }
    void Begin(EntityId first, EntityId second) { Begin(Record(first, second)); }
    void Run(double seconds) {
        for (int ticks = static_cast<int>(seconds * 24); ticks > 0; ticks--) match->Step();
    }
    template <class Condition>
    void RunUntil(const Condition& holds) {
        constexpr double longest = OnlineMatch::Normal + OnlineMatch::Boost + OnlineMatch::Overtime;
        for (int ticks = static_cast<int>(longest * 24); !holds(); ticks--) {
            if (ticks == 0) throw std::runtime_error("that never comes");
            match->Step();
        }
    }
    // Plays a card, and returns the newest entity.
    MatchEntity& Play(std::uint32_t seat, Vec2 place) {
        const MatchOrder order{OrderKind::Card, seat, match->Sides()[seat].hand.Card(0)->id, 0, place.x, place.y};
        EXPECT_TRUE(match->Allows(order, match->Sides()[seat].hand));
        match->Give(order);
        const auto& own = match->Sides()[seat].player->entities;
        Run(0.1);
        return *own.back();
    }

    std::unique_ptr<OnlineMatch> match;
};

TEST_F(OnlineMatchTest, LampsStayWhereTheMapHasThem) {
    Begin(Wyrm, Wyrm);
    const MatchEntity& lamp = *match->Sides()[1].towers[0];
    const Vec2 place = lamp.pos;
    const MatchEntity& wyrm = Play(0, place + Vec2{0.5f, 0});
    Run(1);
    EXPECT_EQ(lamp.pos, place);
    EXPECT_GE((wyrm.pos - place).Length(), lamp.data.collisionVolume + wyrm.data.collisionVolume - 0.01f);
}

TEST_F(OnlineMatchTest, BuildingAttackersTargetTheHeroWhenNoBuildingIsLeft) {
    Begin(Crow, OldWatch);
    const OnlineMatch::Side& other = match->Sides()[1];
    const MatchEntity& crow = Play(0, {0, 12});
    Run(2);
    EXPECT_NE(crow.MainTarget(), other.hero);
    for (MatchEntity* lamp : other.towers) lamp->data.maxLifeTime = 0.01f;  // the side towers die
    Run(0.2);
    EXPECT_EQ(crow.MainTarget(), other.hero);
    const MatchEntity& watch = Play(1, {0, -3});
    Run(watch.data.deployTime + 3);
    EXPECT_EQ(crow.MainTarget(), &watch);
}

TEST_F(OnlineMatchTest, AnOrderThatTheRulesForbidChangesNothing) {
    const auto hashAfter = [&](std::vector<MatchOrder> orders) {
        Begin(Record(Wyrm, Crow, 4));
        match->Give({.kind = OrderKind::Energy, .seat = 2, .number = 1});
        for (MatchOrder& order : orders) match->Give(std::move(order));
        Run(3);
        return match->Hash();
    };
    const std::uint64_t untouched = hashAfter({});
    EXPECT_NE(hashAfter({{OrderKind::Card, 1, Crow, 0, 0, -5}}), untouched);
    const std::pair<const char*, MatchOrder> forbidden[] = {
        {"no energy", {OrderKind::Card, 2, Wyrm, 0, 0, 5}},
        {"the other half", {OrderKind::Card, 1, Crow, 0, 0, 5}},
        {"on a lamp", {OrderKind::Card, 1, Crow, 0, 5.5f, -8.5f}},
        {"beside the field", {OrderKind::Card, 1, Crow, 0, 12, -5}},
        {"a card that isn't there", {OrderKind::Card, 1, OldWatch, 0, 0, -5}},
        {"the next card", {OrderKind::Card, 1, Crow, Hand::Slots, 0, -5}},
        {"the partner's hero", {OrderKind::Attack, 0, 3}},
        {"nobody", {OrderKind::Attack, 0, 99}}};
    for (const auto& [what, order] : forbidden) EXPECT_EQ(hashAfter({order}), untouched) << what;
}

TEST_F(OnlineMatchTest, ATeamHasLostWhenBothItsHeroesAreDown) {
    Begin(Record(Wyrm, Wyrm, 4));
    for (const OnlineMatch::Side& side : match->Sides()) {
        ASSERT_EQ(side.towers.size(), 1u);
        EXPECT_GT(side.towers[0]->pos.x * side.hero->pos.x, 0);
    }
    const MatchOrder fall{.kind = OrderKind::Health, .seat = 1, .text = "hero"};
    match->Give(fall);
    Run(1);
    EXPECT_FALSE(match->GetOutcome());
    EXPECT_EQ(match->Standing(1), 3);
    EXPECT_FALSE(match->Allows({OrderKind::Move, 1}, match->Sides()[1].hand));
    Play(1, {0, -5});  // the player can still play cards
    match->Give(fall);
    Run(0.1);
    ASSERT_TRUE(match->GetOutcome());
    EXPECT_TRUE(match->GetOutcome()->isKo && match->GetOutcome()->winner == 0);
}

TEST_F(OnlineMatchTest, AHeroFollowsAFoeOnlyALittleWay) {
    MatchRecord record = Record(Wyrm, Wyrm);
    for (Contestant& contestant : record.contestants)
        contestant.deck[0].id = StaticDataManager::GetEntityIdFromName("card_commando");
    Begin(record);
    const MatchEntity &hero = *match->Sides()[0].hero, &other = *match->Sides()[1].hero;
    match->Give({.kind = OrderKind::Move, .seat = 1, .y = 9});
    RunUntil([&] { return hero.MainTarget() == &other; });
    match->Give({.kind = OrderKind::Move, .seat = 1, .y = -12});
    Run(12);
    EXPECT_LT((hero.pos - match->Sides()[0].home).Length(), 5);
}

TEST_F(OnlineMatchTest, AHeroDrivesAFoeOutOfHisHalfAndGoesBack) {
    for (const float at : {6.0f, -4.0f}) {  // there the foe stands when the order is given, and then he flees
        Begin(Wyrm, Wyrm);
        const MatchEntity &hero = *match->Sides()[0].hero, &foe = *match->Sides()[1].hero;
        match->Give({.kind = OrderKind::Move, .seat = 1, .x = 5.5f, .y = at});
        RunUntil([&] { return std::abs(foe.pos.y - at) < 1; });
        match->Give({.kind = OrderKind::Attack, .id = foe.data.objectId});
        Run(1);
        match->Give({.kind = OrderKind::Move, .seat = 1, .y = -13});
        float furthest = hero.pos.y;
        for (int tick = 0; tick < 15 * OnlineMatch::TicksPerSecond; tick++) {
            match->Step();
            furthest = std::min(furthest, hero.pos.y);
        }
        EXPECT_EQ(furthest < -2, at < 0) << "as far as " << furthest;
        EXPECT_EQ((hero.pos - match->Sides()[0].home).Length() < 1, at > 0);
    }
}

TEST_F(OnlineMatchTest, AHeroSentAtATowerStrikesItOrTheCrowdBeforeIt) {
    // The crowd pushes the first one about at the tower, and keeps the second one from getting there.
    for (const auto& [hero, secondsBefore] : {std::pair("card_commando", 7.5), {"card_viktor", 6}}) {
        MatchRecord record = Record(Wyrm, Wyrm);
        record.contestants[0].deck[0].id = StaticDataManager::GetEntityIdFromName(hero);
        Begin(record);
        match->Give({.kind = OrderKind::Attack, .id = match->Towers(1)[0]->data.objectId});
        Run(secondsBefore);
        for (const float x : {4.4f, 5.0f, 5.6f, 6.2f}) match->Give({OrderKind::Put, 1, Frog, 0, x, -4.6f});
        Run(1);
        const auto health = [&] {
            int sum = 0;
            for (const MatchEntity* foe : match->Sides()[1].player->entities) sum += foe->attr.health;
            return sum;
        };
        const int before = health();
        Run(13);
        EXPECT_LT(health(), before - 500) << hero;
    }
}

TEST_F(OnlineMatchTest, ACardStaysInTheLaneWhereItWasPut) {
    Begin(Wyrm, Wyrm);
    match->Give({OrderKind::Put, 1, Frog, 0, 5.5f, 3.5f});
    match->Give({OrderKind::Put, 0, Boar, 0, -5.8f, 2.6f});
    Run(0.1);
    const MatchEntity& boar = *match->Sides()[0].player->entities.back();
    Run(6);
    EXPECT_TRUE(boar.pos.x < -4 && boar.pos.y < 0) << boar.pos.x << " " << boar.pos.y;
}

TEST_F(OnlineMatchTest, AHeroWhomNobodyHitsRecovers) {
    Begin(Wyrm, Wyrm);
    const MatchEntity& hero = *match->Sides()[0].hero;
    match->Give({.kind = OrderKind::Health, .number = 1000, .text = "hero"});
    Run(2);
    EXPECT_EQ(hero.attr.health, 1000);
    Run(10);
    EXPECT_GT(hero.attr.health, 1000);
}

TEST_F(OnlineMatchTest, AWeakHeroLosesAnOvertimeWithoutTowers) {
    Begin(Wyrm, Wyrm);
    for (const std::uint32_t seat : {0, 1})
        for (const char* tower : {"left", "right"})
            match->Give({.kind = OrderKind::Health, .seat = seat, .text = tower});
    RunUntil([&] { return match->Game().combatMode == EMatchCombatState::Overtime; });
    match->Give({.kind = OrderKind::Health, .seat = 1, .number = 2000, .text = "hero"});
    RunUntil([&] { return match->GetOutcome().has_value(); });
    EXPECT_EQ(match->GetOutcome()->winner, 0);
}

TEST_F(OnlineMatchTest, ItRainsFrogsOnOneSideAndThenOnTheSamePlacesOfTheOther) {
    MatchRecord record = Record(Wyrm, Wyrm);
    record.instance.type = "Event";
    record.instance.eventId = StaticDataManager::GetEntityIdFromName("FrogRain");
    match = std::make_unique<OnlineMatch>(record);
    const auto units = [&](std::size_t seat) { return match->Sides()[seat].player->entities; };
    const auto landed = [&](std::size_t seat) {
        const std::size_t before = units(seat).size(), other = units(1 - seat).size();
        RunUntil([&] { return units(seat).size() != before; });
        EXPECT_EQ(units(seat).size(), before + 3);
        EXPECT_LE(units(1 - seat).size(), other);  // its earlier units may have died
        return units(seat).back()->pos;
    };
    Run(11);
    const Vec2 first = landed(0), second = landed(1);
    EXPECT_GT(first.y * match->Sides()[0].home.y, 0);
    EXPECT_LT((first + second).Length(), 0.2);

    // The frogs damage towers, although no cards are played.
    Run(150);
    const auto isHurt = [](const MatchEntity* tower) { return tower->attr.health < tower->attr.maxhealth; };
    EXPECT_TRUE(std::ranges::any_of(match->Towers(0), isHurt) && std::ranges::any_of(match->Towers(1), isHurt));
}

TEST_F(OnlineMatchTest, AHeroHasTheLifeAndDamageOfHisMastery) {
    MatchRecord record = Record(Wyrm, Wyrm);
    record.contestants[0].data.masteryLvl = 50;
    Begin(record);
    const MatchEntity &master = *match->Sides()[0].hero, &novice = *match->Sides()[1].hero;
    auto bonus = StaticDataManager::GetCumulativeOverrides(Hero, 50);
    const float life = bonus[static_cast<int>(Attributes::LifePoint)],
                damage = bonus[static_cast<int>(Attributes::MainDamage)];
    ASSERT_TRUE(life > 0 && damage > 0);
    EXPECT_NEAR(master.attr.health, novice.attr.health * (1.0 + life), 1);
    EXPECT_NEAR(master.originalAttr.damage, novice.attr.damage * (1.0 + damage), 1);  // buffs are applied to this value
}

TEST_F(OnlineMatchTest, BuffsTellWhenTheyBeginAndEnd) {
    Begin(Wyrm, Wyrm);
    const MatchEntity& hero = *match->Sides()[1].hero;
    match->Give({OrderKind::Put, 0, Roots, 0, hero.pos.x, hero.pos.y});
    for (int tick = 0; tick < 100 && hero.attr.buffs.empty(); tick++) match->Step();
    ASSERT_EQ(hero.attr.buffs.size(), 1u);
    const MatchEntityBuff stun = hero.attr.buffs[0];
    EXPECT_NEAR(stun.startTime, match->Game().FrameTime(), 0.001);
    RunUntil([&] { return hero.attr.buffs.empty(); });
    EXPECT_NEAR(stun.endTime, match->Game().FrameTime(), 0.05);
}

// Matches against bots of the first league, with each hero and against each tower.
class HeroOrders : public OnlineMatchTest {
protected:
    void BeginAgainstBot(EntityId hero, std::uint32_t seed) {
        MatchRecord record = Record(0, 0);
        const std::array<EntityId, 8> cards{34, 9, 82, 238, 1003, 45, 56, 1006};
        for (Contestant& contestant : record.contestants)
            for (std::size_t i = 0; i < cards.size(); i++) contestant.deck[i + 1].id = cards[i];
        record.contestants[0].deck[0].id = hero;
        record.contestants[1].thinkTime = 8.0f;
        record.contestants[1].data.owner = seed;
        record.seed = seed;
        match = std::make_unique<OnlineMatch>(record);
        Run(OnlineMatch::Countdown + 2);
    }
    const MatchEntity& Hero() const { return *match->Sides()[0].hero; }
    static constexpr EntityId Heroes[] = {791, 1101, 1102, 1103, 1104, 1105};
};

TEST_F(HeroOrders, AHeroSentToHisTowerStaysOnHisHalfForHalfAMinute) {
    int there = 0, sent = 0;
    for (const EntityId hero : Heroes)
        for (std::uint32_t seed = 1; seed <= 10; seed++) {
            BeginAgainstBot(hero, seed);
            Run(10);
            match->Give({.kind = OrderKind::Move, .x = seed % 2 ? 5.5f : -5.5f, .y = 11});
            Run(35);
            sent++;
            there += !Hero().IsDead() && Hero().pos.y > 0;
        }
    RecordProperty("there", there);
    EXPECT_GE(there, sent * 9 / 10);
}

// The bounds are wide, because each change of the data gives other matches.
TEST_F(HeroOrders, AHeroCalledBackInDangerOftenSurvives) {
    int saved = 0, called = 0;
    for (const EntityId hero : Heroes)
        for (std::uint32_t seed = 1; seed <= 10; seed++) {
            BeginAgainstBot(hero, seed);
            match->Give({.kind = OrderKind::Attack, .id = match->Towers(1)[seed % 2]->data.objectId});
            for (int second = 0; second < 60 && !Hero().attr.IsInDanger(); second++) Run(1);
            if (!Hero().attr.IsInDanger()) continue;
            called++;
            Run(7);  // until the player looks again
            match->Give({.kind = OrderKind::Move, .x = 0, .y = 13});
            Run(15);
            saved += !Hero().IsDead();
        }
    RecordProperty("called", called);
    RecordProperty("saved", saved);
    EXPECT_GT(called, 30);
    EXPECT_GE(saved, called / 3);
}

}  // namespace
}  // namespace Korrund
