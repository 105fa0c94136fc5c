/*
 * Gives a new player his first belongings, taken from the initial transaction in the static data
 * and from the server's own numbers. AddPlayer creates the empty player and then adds cards,
 * upgrade, decks and cosmetics. The order matters, because the upgrade looks for a card already in
 * the collection and the decks refer to the slots that AddCards has assigned. AddEmptyPlayer can
 * also be used alone, and MakeVeteran alters a player who already exists.
 */
#include <algorithm>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/TutorialRoad.h"
#include "base/Error.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/ServerState.h"
#include "clientdll/User.h"
#include "clientdll/World.h"
#include "clientdll/economy/Collection.h"

// The belongings of a new player.

namespace Korrund {

struct NewPlayerNumbers {
    static constexpr auto Section = "newPlayer";
    std::int32_t gold = 0, gems = 0;
    FIELDS(NewPlayerNumbers, gold, gems)
};
RECORD(NewPlayerNumbers)

namespace {

constexpr int Decks = 5;
constexpr int ChestSlots = 6;

void AddCards(const GInitialTransaction& economy, PlayerDoc& document) {
    for (const CardObj& row : economy.InitalCards) document.cards.push_back({.entity = row.Card, .amount = 1});
    // Moves heroes to the front and otherwise keeps the order: card A, hero H, card B become H, A,
    // B. An entity without a GCard counts as no hero.
    std::ranges::stable_partition(document.cards, [](const CardData& card) {
        const GCard* data = StaticDataManager::GetEntityComponent<GCard>(card.entity);
        return data && IsHero(*data);
    });
    // Must follow the partition, since decks refer to cards by slot. In the example, H, A and B
    // get slots 0, 1 and 2.
    for (std::uint32_t slot = 0; slot < document.cards.size(); slot++) document.cards[slot].slot = slot;
}

// The upgrade that the tutorial demands, also for players who skip it.
void AddUpgrade(PlayerDoc& document) {
    // If the starting cards don't include this one, neither a level nor experience is given.
    const auto card = std::ranges::find(document.cards, TutorialRoad::UpgradedCard, &CardData::entity);
    if (card == document.cards.end()) return;
    // The experience is looked up with the level before the upgrade: a card at level 3 is looked
    // up with 3 and stored with 4. No gold is taken.
    document.xp += StaticDataManager::GetCardUpgradeXpAmount(card->entity, static_cast<int>(card->level++));
}

// Fills every deck with the same cards, the hero first.
void AddDecks(PlayerDoc& document) {
    DeckData deck;
    // Takes the cards from the front of the collection, where AddCards has put the heroes.
    // Positions without a card get NoCard: with 6 cards and 8 positions, the last two would.
    for (std::size_t i = 0; i < std::size(DeckData::Positions); i++)
        deck.*DeckData::Positions[i] = i < document.cards.size() ? document.cards[i].slot : DeckData::NoCard;
    // The deck's own slot serves as the counter, so the copies differ only in slot and id, which
    // run from 0 to 4.
    for (deck.slot = 0; deck.slot < Decks; deck.slot++) {
        deck.id = deck.slot;
        document.decks.push_back(deck);
    }
}

void AddCosmetics(const GInitialTransaction& economy, TimestampData now, PlayerDoc& document) {
    for (const GEmote& free : economy.FreeEmotes) {
        EmoteData& emote = document.emotes.emplace_back();
        emote.time = now;
        emote.id = free.Emote;
        // The player owns every free emote, but only the first eight go into the emote deck.
        if (document.emotedeck.size() < 8) document.emotedeck.push_back(free.Emote);
    }
    // The economy names free avatars by asset id while the document stores entity ids, so all
    // avatars are searched for matching names.
    for (const Entity* entity : StaticDataManager::GetEntitiesPerType(EntityType::Avatar)) {
        const GItem* item = GetComponent<GItem>(entity);
        if (!item || !std::ranges::count(economy.FreeAvatars, item->assetId, &GAvatar::Avatar)) continue;
        AvatarData& avatar = document.avatars.emplace_back();
        avatar.time = now;
        avatar.id = entity->id;
    }
    // free tower skins, which every player has
    if (!economy.FreeTowers.empty()) document.towerid = economy.FreeTowers.front().Tower;
}

void SkipGuide(Player& player) {
    // Adds only the steps that he lacks, so a second call changes nothing.
    for (const FTUEObj& step : StaticDataManager::GetInitialTransaction()->FTUES)
        if (!std::ranges::count(player.achievements, step.FTUE)) player.achievements.push_back(step.FTUE);
}

}  // namespace

Player& AddEmptyPlayer(World& world, const std::string& dbid, std::int32_t id) {
    Player& player = world.players.Add(dbid);
    PlayerDoc& document = player.document;
    document.id = id;
    document.dbid = dbid;
    document.initId = StaticDataManager::TransationId();
    document.serverSetupId = StaticDataManager::MatchServerId();
    document.leagueid = document.maxleagueid = StaticDataManager::GetLeagueForMedals(0);
    document.profile.emplace().avatar = "00";
    // AddPlayer puts the starting reward into the first of these slots, so there must be at least
    // one.
    for (int slot = 0; slot < ChestSlots; slot++) document.rewards.push_back({.slot = slot});
    // Empty records that must exist.
    document.events.emplace();
    document.mastery.emplace();
    document.clan.emplace();
    document.adplacements.emplace();
    // MakeVeteran reads this record with value(), which throws if it is absent.
    document.dailybonus.emplace();
    document.seasons.emplace();
    document.tutorial.emplace();
    document.web3.emplace();
    return player;
}

std::string AddPlayer(World& world, const User& user) {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    // Checked before anything changes, so a failure neither uses up a player number nor leaves a
    // half-made player behind.
    if (!economy) throw Error("the game data doesn't say what a new player has");
    // The running number makes the identifier unique even when the random generator was seeded again.
    const std::int32_t number = ++world.Server().lastPlayer;
    Player& player = AddEmptyPlayer(world, world.Dice().For(number).Id(), number);
    PlayerDoc& document = player.document;
    document.loginid = user.id;
    document.created = static_cast<std::uint64_t>(user.created);
    document.gold = ServerNumbers<NewPlayerNumbers>().gold;
    document.gems = ServerNumbers<NewPlayerNumbers>().gems;
    AddCards(*economy, document);
    AddUpgrade(document);
    AddDecks(document);
    AddCosmetics(*economy, {world.Now().Seconds()}, document);
    document.rewards.front().entity = economy->startReward;
    return document.dbid;
}

void MakeVeteran(Player& player) {
    PlayerDoc& document = player.document;
    // A name already chosen is kept. Otherwise player 1 becomes "Wayfarer" and player 7
    // "Wayfarer7".
    if (document.name.empty()) document.name = document.id == 1 ? "Wayfarer" : "Wayfarer" + std::to_string(document.id);
    SkipGuide(player);
    // keeps the first day free of the daily bonus's popup
    if (DailyBonusData& bonus = document.dailybonus.value(); bonus.dayidx == 0)
        bonus.next = {Time{static_cast<std::int64_t>(document.created)}.AddSeconds(DaySeconds).Seconds()};
}

}  // namespace Korrund
