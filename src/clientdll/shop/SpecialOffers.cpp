// Decides when special offers are made. All stand in the economy's SpecialOffers:
// - A plain offer is made once, to new players.
// - A dynamic offer is repeated by its repeatType. One runs at a time, with a pause after it.
// - An offer in a league's ShopTimedOffers is made in that league only.
// None begins on the day on which somebody returns after two weeks: that day has enough popups.

#include <algorithm>

#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Text.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Command.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/shop/Offers.h"

namespace Korrund {

struct SpecialOfferNumbers {
    static constexpr auto Section = "specialOffers";
    std::int32_t newPlayerDays = 0;  // how long a player counts as new; dynamic offers begin afterwards
    // Counted from the end of one dynamic offer to the start of the next.
    std::int32_t pauseDays = 0;
    FIELDS(SpecialOfferNumbers, newPlayerDays, pauseDays)
};
RECORD(SpecialOfferNumbers)

struct OfferedBundle {
    // An offer has one such record per player; a new run replaces it.
    EntityId offer = 0;
    double time = 0;  // start of its last run
    FIELDS(OfferedBundle, offer, time)
};
RECORD(OfferedBundle)

struct OfferedBundles {
    // Stored by the player's dbid, apart from the lists of offers: an ended offer leaves its list,
    // but its last run still decides when it may come again.
    std::vector<OfferedBundle> bundles;
    std::int64_t lastDay = 0, dayBack = 0;  // since 1970: his last day in the game, and his first one after a long time
    FIELDS(OfferedBundles, bundles, lastDay, dayBack)
};
RECORD(OfferedBundles)

namespace {

using Data = StaticDataManager;

// Stands for "never" in the sums, so that plain min and max work on times in seconds.
// RenewSpecialOffers turns it into Never at the end.
constexpr double NeverSeconds = 1e14;

const GShopSpecialOffer& OfferData(EntityId id) {
    const auto* offer = Data::GetEntityComponent<GShopSpecialOffer>(id);
    if (!offer) throw Error(std::to_string(id) + " is no special offer");
    return *offer;
}

// A month is 30 days. With any other word the offer isn't repeated.
double RepeatSeconds(const GShopDynamicOffer& offer) {
    const std::pair<const char*, int> periods[] = {{"daily", 1}, {"weekly", 7}, {"monthly", 30}};
    for (const auto& [word, days] : periods)
        if (SameIgnoringCase(offer.repeatType, word)) return static_cast<double>(days * DaySeconds);
    return NeverSeconds;
}

// A league or a timed offer that the data lacks counts as not listing it.
bool IsTimedIn(EntityId leagueId, EntityId offer) {
    const auto* league = Data::GetEntityComponent<GMatchLeague>(leagueId);
    return league && std::ranges::any_of(league->ShopTimedOffers, [offer](const TimedOfferEntry& row) {
               const auto* timed = Data::GetEntityComponent<GShopTimedOffer>(row.TimedOffer);
               return timed && std::ranges::count(timed->Offers, offer, &SpecialOfferEntry::Offer) > 0;
           });
}

// An offer that some leagues list is limited to those; one that no league lists is made in all.
// The wallet's offer is never made by this schedule.
bool IsOfferedIn(EntityId league, EntityId offer) {
    return offer != WalletOfferId &&
           (IsTimedIn(league, offer) ||
            std::ranges::none_of(Data::Leagues(), [offer](EntityId other) { return IsTimedIn(other, offer); }));
}

// The earliest time for the player's next run of this offer.
double DueTime(World& world, const PlayerDoc& player, EntityId id) {
    if (!IsOfferedIn(player.leagueid, id)) return NeverSeconds;
    const SpecialOfferNumbers& numbers = ServerNumbers<SpecialOfferNumbers>();
    // The creation time is in milliseconds, the rest here in seconds.
    const double newUntil = static_cast<double>(player.created / 1000 + numbers.newPlayerDays * DaySeconds);
    const auto* dynamic = Data::GetEntityComponent<GShopDynamicOffer>(id);
    // With 3 days for new players, a dynamic offer is due 3 days after the account was created. A
    // plain one is due at once during those days, and never afterwards.
    double due = dynamic ? newUntil : world.Now().Seconds() < newUntil ? 0 : NeverSeconds;
    const OfferedBundles* offered = world.All<OfferedBundles>().Peek(player.dbid);
    if (!offered) return due;
    // On the day of his return everything waits at least until the next day starts.
    if (offered->dayBack == Today(world)) due = std::max(due, StartOfDay(offered->dayBack + 1).Seconds());
    for (const auto& [earlier, time] : offered->bundles) {
        // The repeat time counts from the start of the last run. A plain offer that was made once
        // is never due again.
        if (earlier == id) due = std::max(due, dynamic ? time + RepeatSeconds(*dynamic) : NeverSeconds);
        // Any earlier dynamic offer holds back the others until its end and the pause are over.
        // With a weekly offer of 2 days that began on day 10 and a pause of 3 days, another one is
        // due on day 15, and the same one on day 17.
        if (const auto* other = Data::GetEntityComponent<GShopDynamicOffer>(earlier); other && dynamic)
            due = std::max(due, time + other->duration + static_cast<double>(numbers.pauseDays * DaySeconds));
    }
    return due;
}

// An offer that was never made gives 0, and so is sorted before those that were.
double LastOffered(World& world, const PlayerDoc& player, EntityId id) {
    if (const OfferedBundles* offered = world.All<OfferedBundles>().Peek(player.dbid))
        for (const OfferedBundle& bundle : offered->bundles)
            if (bundle.offer == id) return bundle.time;
    return 0;
}

// An offer that the data no longer has ends at 0, so the next renewal removes it.
double EndOf(const SpecialOffer& offer) {
    const auto* data = Data::GetEntityComponent<GShopSpecialOffer>(offer.entity);
    return data ? offer.time.epoch_time + data->duration : 0;
}

// Has to run before DueTime, which reads dayBack. Only the first call of a day changes anything.
void NoteDay(World& world, const std::string& dbid) {
    constexpr std::int64_t longAbsence = 14;
    const std::int64_t today = Today(world);
    const OfferedBundles* known = world.All<OfferedBundles>().Peek(dbid);
    if (known && known->lastDay == today) return;
    OfferedBundles& offered = world.All<OfferedBundles>().Add(dbid);
    // Last seen on day 100, he is back after a long time on day 114, but not on day 113. A new
    // record has 0 as its last day, so a new player isn't taken for a returning one.
    if (offered.lastDay > 0 && today - offered.lastDay >= longAbsence) offered.dayBack = today;
    offered.lastDay = today;
}

Time RenewSpecialOffers(World& world, Player& player) {
    const PlayerDoc& document = player.document;
    if (document.loginid.empty()) return Never;
    NoteDay(world, document.dbid);
    const double now = world.Now().Seconds();

    // The offer that has waited longest comes first. Otherwise the first offers of the data would always win.
    std::vector<SpecialOfferEntry> rows = Data::GetInitialTransaction()->SpecialOffers;
    // The sort is stable, so offers that were never made keep the order of the data.
    std::ranges::stable_sort(rows, {}, [&](const auto& row) { return LastOffered(world, document, row.Offer); });
    // Each due time is computed just before its offer is listed, not all in advance. Listing one
    // notes its run, which makes the remaining dynamic offers wait; otherwise several could start
    // together.
    for (const SpecialOfferEntry& row : rows)
        if (DueTime(world, document, row.Offer) <= now) ListSpecialOffer(world, player, row.Offer);

    // Asks again after the listing, because the new runs have moved the due times.
    double next = NeverSeconds;
    for (const SpecialOfferEntry& row : rows) next = std::min(next, DueTime(world, document, row.Offer));
    for (const char* family : {OfferFamily::Special, OfferFamily::DynamicSpecial}) {
        SpecialOffersData& list = OfferList(player, family);
        std::erase_if(list.entries, [now](const SpecialOffer& offer) { return EndOf(offer) <= now; });
        double firstEnd = NeverSeconds;
        for (const SpecialOffer& offer : list.entries) firstEnd = std::min(firstEnd, EndOf(offer));
        // Shows the first end among the listed offers, or 0 for an empty list.
        list.nextupdate = {list.entries.empty() ? 0 : firstEnd};
        next = std::min(next, firstEnd);
    }
    // With the extra millisecond, a time that lost a fraction when converted still isn't before
    // the due one.
    return next < NeverSeconds ? Time::FromSeconds(next).AddMilliseconds(1) : Never;
}
CATCH_UP(RenewSpecialOffers)

void ListOffer(Connection& connection, std::string_view name) {
    const Call call(connection);
    // The name is tried with the prefix first, then as it was typed. DueTime isn't asked, so the
    // command also lists an offer that isn't due.
    const EntityId prefixed = Data::GetEntityIdFromName("Offer" + std::string(name));
    ListSpecialOffer(call.world, call.Me(), IsSet(prefixed) ? prefixed : ItemCalled(std::string(name)));
}
COMMAND("offer", "NAME: this special offer is listed for him from now: PondParty, HeroPurse, …", ListOffer)

}  // namespace

void ListSpecialOffer(World& world, Player& player, EntityId offer) {
    // Throws for an entity that is no special offer, before anything is changed.
    const bool isDynamic = dynamic_cast<const GShopDynamicOffer*>(&OfferData(offer)) != nullptr;
    SpecialOffersData& list = OfferList(player, isDynamic ? OfferFamily::DynamicSpecial : OfferFamily::Special);
    // Removes an earlier listing, so that the offer starts again with a new time and guid instead
    // of standing there twice.
    std::erase_if(list.entries, [offer](const SpecialOffer& listed) { return listed.entity == offer; });
    list.league = player.document.leagueid;
    AddOffer(world, player, list, offer);

    std::vector<OfferedBundle>& bundles = world.All<OfferedBundles>().Add(player.document.dbid).bundles;
    // The new run replaces the old record, and the repeat time and the pause count from now.
    std::erase_if(bundles, [offer](const OfferedBundle& bundle) { return bundle.offer == offer; });
    bundles.push_back({offer, world.Now().Seconds()});
}

}  // namespace Korrund
