#include <gmock/gmock.h>

#include <set>

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/ChestContents.h"
#include "Tovrenn.StaticData/Items.h"
#include "clientdll/Command.h"
#include "clientdll/Refusal.h"
#include "clientdll/economy/ChestSlots.h"
#include "clientdll/economy/Chests.h"
#include "clientdll/economy/WarPass.h"
#include "tests/clientdll/OpenWorld.h"
#include "tests/clientdll/Phone.h"

using namespace Korrund;

namespace {

// Mira has four locked Mossy Chests and 100 gems.
class WorldChests : public testing::Test {
protected:
    WorldChests() {
        With([this](Player& me) {
            const EntityId id =
                StaticDataManager::GetChestForLeague(StaticDataManager::CommonChestId, me.document.leagueid);
            mossy = StaticDataManager::GetEntityComponent<GItem>(id);
            for (int slot = 0; slot < FreeChestSlot; slot++) me.document.rewards[slot] = {.slot = slot, .entity = id};
            me.document.gems = 100;
        });
    }

    // Returns false when the work was refused.
    bool With(const std::function<void(Player&)>& work) {
        try {
            open.Do([&] {
                Player& me = open.PlayerOf("mira");
                CatchUpPlayer(open.world, me);
                work(me);
                CatchUpPlayer(open.world, me);
            });
        } catch (const Refusal&) {
            return false;
        }
        return true;
    }
    PlayerDoc Me() {
        PlayerDoc copy;
        With([&](Player& me) { copy = me.document; });
        return copy;
    }
    bool Unlock(int slot) {
        return With([&](Player& me) { UnlockChest(open.world, me, slot); });
    }
    bool Open(int slot, ChestOpening opening) {
        return With([&](Player& me) { OpenChest(open.world, me, slot, opening); });
    }
    bool Queue(const std::vector<std::uint32_t>& queue) {
        return With([&](Player& me) { QueueChests(open.world, me, queue); });
    }
    void BuyPass() {
        With([&](Player& me) { CurrentPass(open.world, me).bought = {1}; });
    }
    // Start of the unlocking, as a number of cooldowns since the beginning of the test; -1 while the chest is locked.
    double Started(int slot) {
        const auto time = static_cast<std::int64_t>(Me().rewards[slot].time);
        return time == 0 ? -1 : static_cast<double>(time - start.milliseconds) / 1000 / mossy->consumeCooldown;
    }

    OpenWorld open;
    const Corvane::Time start = open.world.Now();
    const GItem* mossy = nullptr;
};

TEST_F(WorldChests, OneTimerRunsAndOnlyAReadyChestOpensForNothing) {
    for (const int wrong : {-1, FreeChestSlot, 5, 6}) EXPECT_FALSE(Unlock(wrong)) << wrong;
    EXPECT_FALSE(Open(0, ChestOpening::WhenReady));
    ASSERT_TRUE(Unlock(0));
    EXPECT_FALSE(Unlock(0));
    EXPECT_FALSE(Unlock(1));
    open.Skip(mossy->consumeCooldown - 1);
    EXPECT_FALSE(Open(0, ChestOpening::WhenReady));
    open.Skip(1);
    EXPECT_TRUE(Unlock(1));

    const PlayerDoc before = Me();
    EXPECT_TRUE(Open(0, ChestOpening::ForGems));
    EXPECT_FALSE(Open(0, ChestOpening::ForGems));
    EXPECT_EQ(Me().gems, before.gems);
    EXPECT_GT(Me().gold, before.gold);
}

TEST_F(WorldChests, OpeningEarlyCostsThePartOfTheTimeThatIsLeft) {
    const int full = static_cast<int>(mossy->consumeGems);
    ASSERT_TRUE(Open(0, ChestOpening::ForGems));
    EXPECT_EQ(Me().gems, 100 - full);

    Unlock(1);
    open.Skip(mossy->consumeCooldown * (1 - 2.5 / full));
    ASSERT_TRUE(Open(1, ChestOpening::ForGems));
    EXPECT_EQ(Me().gems, 100 - full - 3);

    With([&](Player& me) { me.document.gems = full - 1; });
    EXPECT_FALSE(Open(2, ChestOpening::ForGems));
    EXPECT_EQ(Me().gems, full - 1);
    EXPECT_NE(Me().rewards[2].entity, 0u);
}

TEST_F(WorldChests, TheQueueStartsEachTimerWhenTheLastOneEnds) {
    Unlock(0);
    EXPECT_FALSE(Queue({NotQueued, 1}));
    BuyPass();
    for (const std::vector<std::uint32_t>& wrong : std::vector<std::vector<std::uint32_t>>{
             {1}, {NotQueued, 1, 1}, {NotQueued, 1, 2, 3, 4}, std::vector(7, NotQueued)})
        EXPECT_FALSE(Queue(wrong));
    ASSERT_TRUE(Queue({NotQueued, 3, 1, 2}));

    open.Skip(2.5 * mossy->consumeCooldown);
    EXPECT_THAT((std::vector{Started(1), Started(2), Started(3)}), testing::ElementsAre(-1, 1, 2));
    // The unlocking starts now, and not when the previous chests were ready.
    ASSERT_TRUE(Open(3, ChestOpening::ForGems));
    EXPECT_EQ(Started(1), 2.5);
    EXPECT_THAT(Me().rewardqueue, testing::Each(NotQueued));
}

TEST_F(WorldChests, TheFreeChestComesBackAfterFourHoursAndCannotBeBought) {
    open.Skip(4 * HourSeconds - 1);
    EXPECT_FALSE(Open(FreeChestSlot, ChestOpening::ForGems));
    open.Skip(DaySeconds);
    EXPECT_TRUE(Open(FreeChestSlot, ChestOpening::WhenReady));
    EXPECT_FALSE(Open(FreeChestSlot, ChestOpening::WhenReady));
    EXPECT_EQ(static_cast<std::int64_t>(Me().rewards[FreeChestSlot].time), open.world.Now().milliseconds);
}

TEST_F(WorldChests, AThousandDrawsOfEveryChestKeepItsPromise) {
    const auto holds = [](ChestContents::Range range, int amount) {
        return range.min <= amount && amount <= range.max;
    };
    // Includes fortune chests and those with fixed contents.
    const auto chests = StaticDataManager::GetEntitiesPerTypes(
        {EntityType::CycleChest, EntityType::RandomChest, EntityType{TypeCode("GFOC")}, EntityType{TypeCode("GCHE")}});
    ASSERT_GT(chests.size(), StaticDataManager::Chests().size() + 10);
    With([&](Player& me) {
        for (const Entity* chest : chests) {
            const ChestContents promise = ChestContents::Of(chest->id);
            const EntityId own = StaticDataManager::GetChestLeague(chest->id);
            const auto* crate = GetComponent<GRandomChest>(chest);
            const bool tellsRarities = !GetComponent<GFortuneChest>(chest);
            const int extraCards = crate ? crate->itemsRandom : 0;  // cards of a random rarity
            for (int draw = 0; draw < 1000; draw++) {
                int gold = 0, gems = 0, heroTokens = 0, cards = 0;
                std::array<int, 5> kinds{};
                std::set<EntityId> seen;
                bool isKept = true;
                for (const RewardItem& item :
                     DrawChest(open.world.Dice(), chest->id, IsSet(own) ? own : me.document.leagueid)) {
                    const int amount = static_cast<int>(item.amount);
                    isKept &= seen.insert(item.id).second;
                    if (item.id == StaticDataManager::GoldId) gold = amount;
                    if (item.id == StaticDataManager::GemsId) gems = amount;
                    if (item.id == StaticDataManager::HTokenId) heroTokens = amount;
                    const auto* card = StaticDataManager::GetEntityComponent<GCard>(item.id);
                    if (!card || card->rarity > 3) continue;
                    cards += amount;
                    kinds[card->rarity]++;
                    isKept &= !tellsRarities || holds(promise.rarities[card->rarity].copies, amount);
                }
                for (int rarity = 0; tellsRarities && rarity < 4; rarity++)
                    isKept &= kinds[rarity] >= promise.rarities[rarity].kinds &&
                              kinds[rarity] <= promise.rarities[rarity].kinds + extraCards;
                if (isKept && holds(promise.gold, gold) && holds(promise.gems, gems) &&
                    holds(promise.heroTokens, heroTokens) && holds(promise.cards, cards))
                    continue;
                ADD_FAILURE() << chest->name << ": " << gold << " gold, " << gems << " gems, " << heroTokens
                              << " tokens, " << cards << " cards of " << testing::PrintToString(kinds) << " kinds";
                break;
            }
        }
    });
}

TEST(Chests, OnlyOneOfTwoPhonesCanOpenTheSameChest) {
    Phone first, second(first.folder / "world");
    first.LogIn("mira");
    second.LogIn("mira");
    ASSERT_TRUE(first.Command("chest 2 MossyChest"));
    ASSERT_TRUE(NATIVE_CALL(first, ConsumeMetaReward, 2u));
    EXPECT_THAT(first.Until("ConsumeReward"), testing::StartsWith("ConsumeRewardFailed"));
    ASSERT_TRUE(NATIVE_CALL(first, UnlockMetaReward, 2u) && NATIVE_CALL(second, UnlockMetaReward, 2u));
    EXPECT_THAT(first.Until("UnlockReward"), testing::StartsWith("UnlockRewardSucceed"));
    EXPECT_THAT(second.Until("UnlockReward"), testing::StartsWith("UnlockRewardFailed"));

    first.Command("skip 20000");
    first.Frame();
    ASSERT_TRUE(NATIVE_CALL(first, ConsumeMetaReward, 2u) && NATIVE_CALL(second, ConsumeMetaReward, 2u));
    EXPECT_THAT(second.Until("ItemsResult"), testing::HasSubstr(R"("chests":[{"id":)"));
    first.told.clear();
    EXPECT_THAT(first.Until("ConsumeReward"), testing::StartsWith("ConsumeRewardFailed"));
    EXPECT_EQ(first.Doc("/game/player/gold"), second.Doc("/game/player/gold"));
}

}  // namespace
