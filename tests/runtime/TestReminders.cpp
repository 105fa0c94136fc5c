/*
 * Checks which reminders are planned when the player leaves the game, and for what time. The tests
 * ask for the reminders at a chosen server time instead of waiting, so they can look just before
 * an event and exactly at it. The phone's clock is set apart from the server's by a fixed amount,
 * which reveals on which of the two clocks a reminder is planned. Console commands create the
 * chests, medals and offers that some reminders need.
 */
#include <gmock/gmock.h>

#include <set>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/account/reminders/Reminders.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

using testing::ElementsAre, testing::IsEmpty;

constexpr std::int64_t hour = 3'600'000;  // milliseconds
constexpr std::int64_t deviceAhead = 60'000;

// The player leaves the game on a phone whose clock is a minute fast.
class Leaving : public LobbyVisit {
protected:
    void World(const std::string& command) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
        Pass(0.5);
    }
    // The times of all reminders of that kind, on the phone's clock.
    static std::vector<std::int64_t> Due(const std::string& kind, Time serverTime = PluginManager::ServerTime()) {
        std::vector<std::int64_t> times;
        for (const Reminder& reminder : RemindersFor(Session(), serverTime.AddMilliseconds(deviceAhead), serverTime))
            if (reminder.title == Text(("notification_" + kind + "_title").c_str()))
                times.push_back(reminder.time.milliseconds);
        return times;
    }
};

TEST_F(Leaving, OnlyFutureEventsHaveReminders) {
    const Time now = PluginManager::ServerTime(), passEnd = Session().questManager()->GetBattlepassEnd();
    const std::int64_t device = now.milliseconds + deviceAhead;
    // 71 and 167 hours are one hour less than three and seven days. They are counted from the
    // moment of leaving, on the phone's clock.
    EXPECT_THAT(Due("comeback", now), ElementsAre(device + 71 * hour, device + 167 * hour));
    EXPECT_THAT(Due("newbattlepass"), ElementsAre(passEnd.milliseconds + deviceAhead));
    // An event that happens at this very moment is no longer in the future and gets no reminder.
    EXPECT_THAT(Due("newbattlepass", passEnd), IsEmpty());

    const Time freeChest = Session().rewardManager()->GetRewards().rewards[MetaRewardsData::FreeChest].Eta();
    EXPECT_THAT(Due("freechest", freeChest.AddSeconds(-1)), ElementsAre(freeChest.milliseconds + deviceAhead));
    EXPECT_THAT(Due("freechest", freeChest), IsEmpty());

    World("chest 0 MossyChest");
    // The reminder comes 2000 milliseconds after leaving. The time taken before the command is
    // used again so that it matches the stored device time.
    EXPECT_THAT(Due("nochestunlocking", now), ElementsAre(device + 2000));
    EXPECT_THAT(Due("chestopen"), IsEmpty());
}

TEST_F(Leaving, SeasonAndQuestsGoByTheServersClock) {
    const Time quest = Time::FromSeconds(Session().questManager()->GetNextQuestTime());
    // Unlike the reminders of the test above, this time has no deviceAhead added: the server's
    // time is used as it is.
    EXPECT_THAT(Due("newquest", quest.AddSeconds(-1)), ElementsAre(quest.milliseconds));
    EXPECT_THAT(Due("newquest", quest), IsEmpty());

    EXPECT_THAT(Due("seasonchest"), IsEmpty());
    // Before the maximum of medals is raised there is no reminder for the season chest.
    World(R"(player {"maxmedals": 9000})");
    EXPECT_THAT(Due("seasonchest"), ElementsAre(static_cast<std::int64_t>(Player().seasonEnd)));
}

TEST_F(Leaving, TheReminderForAnOfferComesAnHourBeforeItsEnd) {
    World("offer PondParty");
    // The skip separates the starts of the two offers, so that their ends are less likely to fall
    // together and merge in the set.
    World("skip 600");
    World("offer HeroPurse");
    std::set<std::int64_t> lastHours;
    for (const SpecialOffer& offer : Session().shopManager()->GetSpecialOffers()) {
        const GShopSpecialOffer* rules = StaticDataManager::GetEntityComponent<GShopSpecialOffer>(offer.entity);
        // An offer's rules may be stored as a dynamic offer instead, which can be read through the
        // same pointer type. Both need the duration to work out the end.
        if (!rules) rules = StaticDataManager::GetEntityComponent<GShopDynamicOffer>(offer.entity);
        lastHours.insert(Time::FromSeconds(offer.time.epoch_time + rules->duration - 3600.0).milliseconds);
    }
    // Two different times are needed, or the iterator to the second would point past the end of
    // the set.
    ASSERT_GE(lastHours.size(), 2u);
    const std::int64_t first = *lastHours.begin(), second = *std::next(lastHours.begin());
    EXPECT_THAT(Due("specialoffer", {first - hour}), ElementsAre(first + deviceAhead));
    // At exactly the first time its own reminder has lapsed, and the one for the next offer takes
    // its place. At any moment only the nearest is expected.
    EXPECT_THAT(Due("specialoffer", {first}), ElementsAre(second + deviceAhead));
}

}  // namespace
}  // namespace Korrund
