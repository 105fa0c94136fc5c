#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Contract/TimestampData.h"
#include "base/Fields.h"

// Records of the player's document that several features read. Those at the end belong to one feature each.

namespace Korrund {

// One card of the collection.
struct CardData {
    std::uint32_t slot = 0;  // number by which decks refer to the card
    std::uint64_t entity = 0;
    std::uint32_t level = 0;
    std::uint32_t amount = 0;  // copies held
    bool isNew = false;        // not yet seen by the player
    FIELDS(CardData, slot, entity, level, amount, isNew)
};

struct DeckData {
    static constexpr std::uint64_t NoCard = ~std::uint64_t{0}, NoSkin = 0xFFFFFFFF;

    std::int32_t id = 0, slot = 0;
    // Collection slots of the cards, the hero first.
    std::uint64_t card1 = 0, card2 = 0, card3 = 0, card4 = 0, card5 = 0, card6 = 0, card7 = 0, card8 = 0, card9 = 0;
    std::uint64_t skin1 = NoSkin;  // skin of the hero
    FIELDS(DeckData, id, slot, card1, card2, card3, card4, card5, card6, card7, card8, card9, skin1)

    static constexpr std::uint64_t DeckData::*Positions[] = {&DeckData::card1, &DeckData::card2, &DeckData::card3,
                                                             &DeckData::card4, &DeckData::card5, &DeckData::card6,
                                                             &DeckData::card7, &DeckData::card8, &DeckData::card9};
};

// A cosmetic item, and since when the player has owned it.
struct OwnedCosmetic {
    TimestampData time;
    std::uint64_t id = 0;
    FIELDS(OwnedCosmetic, time, id)
};
struct EmoteData : OwnedCosmetic {
    FIELDS_FROM(EmoteData, OwnedCosmetic)
};
struct SkinData : OwnedCosmetic {
    FIELDS_FROM(SkinData, OwnedCosmetic)
};
struct AvatarData : OwnedCosmetic {
    FIELDS_FROM(AvatarData, OwnedCosmetic)
};

struct TowerData {
    std::uint64_t id = 0;  // a tower skin
    FIELDS(TowerData, id)
};

// How many rewarded videos were watched at each placement.
struct AdPlacementCountData {
    std::string id;
    std::int32_t count = 0;
    FIELDS(AdPlacementCountData, id, count)
};
struct AdPlacementData {
    std::vector<AdPlacementCountData> data;
    FIELDS(AdPlacementData, data)
};

// A step of the battle pass that was collected.
struct WarPassStep {
    std::int32_t tier = 0;
    bool free = false, paid = false;
    std::uint64_t league = 0;
    FIELDS(WarPassStep, tier, free, paid, league)
};

struct WarPassData {
    TimestampData bought;  // when the premium track was bought; 0: not bought
    std::string id;
    std::uint64_t entity = 0;
    TimestampData start, end;
    std::int32_t tokens = 0;
    std::vector<WarPassStep> steps;
    std::uint64_t league = 0;
    std::int32_t medals = 0;  // decide the tier
    std::int32_t season = 0;
    FIELDS(WarPassData, bought, id, entity, start, end, tokens, steps, league, medals, season)

    std::int32_t GetDefaultTier() const;
    // A copy of purchase, progress and league, which the battle-pass screens compare with later states.
    WarPassData Copy() const;
};

struct ProfilData {
    std::string web3avatar, avatar, country;
    FIELDS(ProfilData, web3avatar, avatar, country)

    std::string Avatar() const { return AvatarOf(web3avatar, avatar); }
};

// A chest slot.
struct RewardData {
    std::int32_t slot = 0;
    std::uint64_t entity = 0;  // the chest; 0 when the slot is empty
    std::uint64_t time = 0;    // when its unlocking began; 0 while it is locked
    FIELDS(RewardData, slot, entity, time)
};

struct HeroMasteryData {
    std::uint32_t id = 0;  // the hero's match object, not its card
    std::int32_t lvl = 0;
    std::int32_t xp = 0;  // experience within the level
    FIELDS(HeroMasteryData, id, lvl, xp)
};
struct MasteryData {
    TimestampData xpboost;  // when the last booster began
    std::vector<HeroMasteryData> heroes;
    FIELDS(MasteryData, xpboost, heroes)

    HeroMasteryData GetHeroMasteryData(std::uint64_t id) const;  // default data for a hero without an entry
};

struct SeasonData {
    std::int32_t medals = 0;
    std::uint64_t league = 0;
    std::int32_t season = 0;  // 0: the player takes part in none
    std::int32_t matches = 0;
    FIELDS(SeasonData, medals, league, season, matches)
};

struct TutorialData {
    std::int32_t step = 0;
    std::vector<std::string> achievements;
    FIELDS(TutorialData, step, achievements)
};

struct BattlelogCard {
    std::uint64_t id = 0;
    std::int32_t lvl = 0;
    FIELDS(BattlelogCard, id, lvl)
};
struct BattlelogPlayer {
    std::int32_t towers = 0;  // towers that are left, counting the hero
    std::string id;           // a player's dbid, a bot's name
    std::uint32_t team = 0;
    bool human = false;
    std::int32_t level = 0;
    std::uint32_t skin = 0;            // skin of the hero
    std::vector<BattlelogCard> cards;  // the hero first
    FIELDS(BattlelogPlayer, towers, id, team, human, level, skin, cards)
};
// A match that was played.
struct Battlelog {
    std::string type;
    std::string id;            // of the match
    std::uint32_t winner = 0;  // winning team; 255 for a draw
    bool kowin = false;
    std::vector<BattlelogPlayer> players;
    FIELDS(Battlelog, type, id, winner, kowin, players)
};
struct GoldMine {
    std::uint64_t id = 0;
    TimestampData start;           // when it last began to fill
    TimestampData initialization;  // when the player got this mine
    FIELDS(GoldMine, id, start, initialization)
};
// A series of chests, one a day.
struct DailyReward {
    bool consumed = false;  // today's chest was opened
    std::int32_t count = 0;
    std::uint64_t id = 0, league = 0;
    std::int32_t left = 0;  // 0 when no series runs
    TimestampData next;
    FIELDS(DailyReward, consumed, count, id, league, left, next)
};
// An event that the player takes part in.
struct EventData {
    std::uint64_t id = 0;                        // 0 when there is none
    std::string guid;                            // identifies the occurrence
    std::uint64_t league = 0;                    // the player's league when he entered
    std::int32_t tier = 0;                       // column of the rewards
    std::int32_t free = 0, paid = 0, chest = 0;  // numbers of collected rewards
    std::int32_t points = 0;
    std::int32_t tickets = 0;
    TimestampData freeticket;  // when the timer of the next free ticket began; 0: none is running
    TimestampData bought;      // when the event's pass was bought; 0: not bought
    FIELDS(EventData, id, guid, league, tier, free, paid, chest, points, tickets, freeticket, bought)
};
struct EventsData {
    std::vector<EventData> data;
    float offset = 0;  // seconds by which the event's planned times are earlier
    FIELDS(EventsData, data, offset)
};
struct DynamicCardData {
    std::uint64_t id = 0;
    std::int32_t amount = 0;
    FIELDS(DynamicCardData, id, amount)
};
struct SpecialOffer {
    std::uint64_t league = 0;
    TimestampData time;        // when it began
    std::uint64_t entity = 0;  // a GShopEntry; in the special lists a GShopSpecialOffer
    std::string guid;
    bool bought = false;
    std::vector<DynamicCardData> cards;  // the drawn cards of a fortune chest
    FIELDS(SpecialOffer, league, time, entity, guid, bought, cards)
};
// The offers of one family; requests/Shop.h names the families.
struct SpecialOffersData {
    std::vector<SpecialOffer> entries;  // the newest is the last
    std::string type;
    std::uint64_t league = 0;  // league that decides prices and amounts
    TimestampData nextupdate;
    FIELDS(SpecialOffersData, entries, type, league, nextupdate)

    std::string GetOfferGuid() const { return entries.empty() ? "" : entries.back().guid; }
};
struct QuestData {
    std::string guid;
    std::uint64_t id = 0;
    std::int32_t progress = 0;
    TimestampData time;  // when it began
    FIELDS(QuestData, guid, id, progress, time)
};
struct LinearQuestCycle {
    std::vector<QuestData> quests;
    FIELDS(LinearQuestCycle, quests)
};
struct QuestList {
    std::uint64_t id = 0;
    std::vector<QuestData> conditional;  // quests that can be exchanged
    LinearQuestCycle linear;             // quests that follow each other
    TimestampData next;                  // when the next quest arrives; 0: none will
    TimestampData skip;
    FIELDS(QuestList, id, conditional, linear, next, skip)
};
struct DailyBonusData {
    std::uint64_t league = 0;
    bool consumed = false;    // the current day's bonus was collected
    std::int32_t dayidx = 0;  // the current day, from 1; 0 before the first
    TimestampData next;       // when the next day opens
    FIELDS(DailyBonusData, league, consumed, dayidx, next)

    bool CanBeCollected() const { return dayidx >= 1 && !consumed; }
};
enum class ETournamentType : std::int32_t;
struct TournamentData {
    std::int32_t nr = 0;  // identifies the occurrence
    TimestampData start, end;
    std::int32_t points = 0;
    std::uint64_t entity = 0;
    std::string type;  // the name of an ETournamentType
    FIELDS(TournamentData, nr, start, end, points, entity, type)

    std::optional<ETournamentType> Type() const;  // empty unless `type` is spelt exactly like a value
};
// Times of the player's last actions with his wallet; missing for actions that he hasn't done.
struct Web3ChestData {
    std::optional<TimestampData> burn;
    FIELDS(Web3ChestData, burn)
};
struct Web3VNTRData {
    std::optional<TimestampData> mint;
    std::int32_t amount = 0;  // tokens that are being transferred; 0: none
    FIELDS(Web3VNTRData, mint, amount)
};
struct Web3AvatarData {
    std::optional<TimestampData> change;
    FIELDS(Web3AvatarData, change)
};
struct Web3Data {
    Web3ChestData chest;
    Web3VNTRData vntr;
    Web3AvatarData avatar;
    FIELDS(Web3Data, chest, vntr, avatar)
};

}  // namespace Korrund
