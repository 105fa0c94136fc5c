#include <gtest/gtest.h>

#include "Tovrenn.Content/AssetDependenciesResolver.h"
#include "bench/Allocations.h"
#include "bench/Battle.h"
#include "bench/Stage.h"

namespace Korrund {
namespace {

constexpr float costsFrame = 1 / 60.0f;

// Both teams play each card `times` times, fight, and die. Returns the number of allocations.
std::size_t FightWithEveryCard(Battle& battle, int times, const std::function<void()>& show) {
    const std::span<const EntityId> cards = StaticDataManager::Cards();
    FakeMatch& match = battle.match;
    const auto run = [&](int seconds) {
        for (int i = 0; i < seconds * 60; i++) match.Update(costsFrame), show();
    };
    run(1);
    const std::size_t before = Allocations();
    for (std::size_t i = 0; i < cards.size(); i++)
        for (int time = 0; time < times; time++)
            for (const bool enemy : {false, true}) {
                const Vec2 place{static_cast<float>(i % 15) - 7, static_cast<float>(1 + i / 15 + time)};
                match.PlayCard(cards[i], enemy ? -place : place, match.Side(enemy), true, -1);
            }
    run(8);
    for (; !match.entities().empty(); run(2))  // some units spawn others when they die
        for (MatchEntity* entity : std::vector(match.entities())) match.Kill(*entity);
    return Allocations() - before;
}

// The rules allocate memory for each new unit, too. A second match that isn't shown measures how often.
TEST(ArenaCosts, AWarmFightAllocatesNothingAndNeedsFewDrawCalls) {
    Battle unseen(0), seen(0);
    Stage stage(seen.game);
    for (const EntityId card : StaticDataManager::Cards())
        for (const auto& loading :
             ContentInstancier::PreloadAssets(AssetDependenciesResolver::GetCardAssetDependencies(card)))
            loading->Run();
    stage.Frame(0);
    int drawCalls = 0;
    const auto show = [&] {
        stage.Frame(costsFrame);
        drawCalls = std::max(drawCalls, Drawing::LastFrame().drawCalls);
    };
    for (const int times : {3, 1}) {  // warms up
        FightWithEveryCard(unseen, times, [] {});
        FightWithEveryCard(seen, times, show);
    }
    const std::size_t ofRules = FightWithEveryCard(unseen, 1, [] {});
    EXPECT_EQ(FightWithEveryCard(seen, 1, show), ofRules);
    EXPECT_GT(drawCalls, 0);
    EXPECT_LE(drawCalls, 12);
}

}  // namespace
}  // namespace Korrund
