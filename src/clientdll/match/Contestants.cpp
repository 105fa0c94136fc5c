#include "clientdll/match/Contestants.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/Player.h"
#include "clientdll/ServerState.h"
#include "clientdll/World.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {
namespace {

constexpr int HeroRarity = 4;
constexpr std::uint64_t FirstBot = 0x80000000;  // owner ids below are players'

// A hero and eight different cards.
CardDecks DrawDeck(World& world) {
    std::vector<EntityId> heroes = AllCards(true), cards = AllCards(false);
    CardDecks deck;
    deck.Heroe = DrawFrom(world, heroes);
    for (EntityId CardDecks::*card : {&CardDecks::Card1, &CardDecks::Card2, &CardDecks::Card3, &CardDecks::Card4,
                                      &CardDecks::Card5, &CardDecks::Card6, &CardDecks::Card7, &CardDecks::Card8})
        deck.*card = DrawFrom(world, cards);
    return deck;
}

template <class List>
const auto& OneOf(World& world, const List& list) {
    if (list.empty()) throw Corvane::Error("the game data has no decks or names for bots");
    return list[world.Random(static_cast<std::uint32_t>(list.size()))];
}

Contestant MakeAi(World& world, EntityId ai, int medals, float strength, std::uint32_t level) {
    const auto* decks = StaticDataManager::GetEntityComponent<GMatchAi>(ai);
    if (!decks) throw Corvane::Error("the game data has no bots for " + std::to_string(medals) + " medals");
    Contestant bot;
    bot.data.name = OneOf(world, StaticDataManager::GetSrvSetup()->AiNames).Name;
    bot.data.owner = FirstBot + world.Random(1u << 30);
    bot.data.aiId = ai;
    bot.data.medals = static_cast<std::uint32_t>(std::max(medals, 0));
    bot.data.avatar = "0" + std::to_string(world.Random(4));
    bot.data.level = level;
    bot.leagueId = StaticDataManager::GetLeagueForMedals(std::max(medals, 0));
    GiveDeck(bot, world.Server().mixesDecks ? DrawDeck(world) : OneOf(world, decks->CardDecks), strength);
    return bot;
}

EntityId AiFor(int medals) {
    for (const AISetup& setup : StaticDataManager::GetSrvSetup()->AiPvps)
        if (medals >= setup.minMedals && medals <= setup.maxMedals) return setup.entity;
    return NoEntity;
}

float LeagueShare(EntityId league) {
    const auto leagues = StaticDataManager::Leagues();
    const auto place = std::ranges::find(leagues, league) - leagues.begin();
    return static_cast<float>(place) / static_cast<float>(std::max<std::size_t>(leagues.size(), 1));
}

}  // namespace

// --- decks

std::vector<EntityId> AllCards(bool heroes) {
    std::vector<EntityId> found;
    for (const CardObj& row : StaticDataManager::GetInitialTransaction()->AvailCards) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(row.Card);
        if (card && (card->rarity == HeroRarity) == heroes) found.push_back(row.Card);
    }
    return found;
}

EntityId DrawFrom(World& world, std::vector<EntityId>& cards) {
    if (cards.empty()) return 0;
    const auto drawn = cards.begin() + world.Random(static_cast<std::uint32_t>(cards.size()));
    const EntityId id = *drawn;
    cards.erase(drawn);
    return id;
}

float StrengthOf(const Contestant& contestant) {
    float sum = 0;
    int count = 0;
    for (const DeckCard& held : std::span(contestant.deck).subspan(1)) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(held.id);
        const int levels = card ? StaticDataManager::GetCardMaxLevel(card->rarity) : 0;
        if (levels <= 0) continue;
        sum += static_cast<float>(held.level) / static_cast<float>(levels);
        count++;
    }
    return count ? sum / static_cast<float>(count) : 0;
}

DeckCard AtStrength(EntityId id, float strength) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
    const int levels =
        card && card->rarity != HeroRarity ? std::max(StaticDataManager::GetCardMaxLevel(card->rarity), 0) : 0;
    return {id, static_cast<std::uint32_t>(std::lround(strength * static_cast<float>(levels)))};
}

void GiveDeck(Contestant& contestant, const CardDecks& deck, float strength) {
    std::ranges::transform(deck.AsArray(), contestant.deck.begin(),
                           [&](EntityId id) { return AtStrength(id, strength); });
}

// --- contestants

Contestant MakeContestant(const Player& player, EntityId otherHero) {
    const PlayerDocument& document = player.document;
    Contestant one;
    one.dbid = document.dbid;
    one.leagueId = document.leagueid;
    one.data.name = document.name;
    one.data.owner = static_cast<std::uint64_t>(document.id);
    one.data.medals = static_cast<std::uint32_t>(std::max(document.medals, 0));
    one.data.level = static_cast<std::uint32_t>(std::max(document.level, 0));
    one.data.towerId = document.towerid;
    if (document.profile) {
        one.data.avatar = document.profile->avatar;
        one.data.country = document.profile->country;
    }
    const auto deck = std::ranges::find(document.decks, document.deck, &DeckData::slot);
    if (deck == document.decks.end()) throw Corvane::Error("the player has no deck");
    one.data.skinId = deck->skin1;
    const std::uint64_t slots[] = {deck->card1, deck->card2, deck->card3, deck->card4, deck->card5,
                                   deck->card6, deck->card7, deck->card8, deck->card9};
    for (std::size_t i = 0; i < std::size(slots); i++) {
        const auto card = std::ranges::find(document.cards, slots[i], &CardData::slot);
        if (card != document.cards.end()) one.deck[i] = {card->entity, card->level};
    }
    if (IsSet(otherHero)) one.deck[0].id = otherHero;
    const auto* hero = StaticDataManager::GetEntityComponent<GCard>(one.deck[0].id);
    if (document.mastery && hero)
        for (const HeroMasteryData& mastery : document.mastery->heroes)
            if (mastery.id == hero->matchObj) one.data.masteryLvl = static_cast<std::uint32_t>(mastery.lvl);
    return one;
}

Contestant MakeBot(World& world, const Contestant& other) {
    const int medals = std::max(0, static_cast<int>(other.data.medals + world.Random(61)) - 30);
    Contestant bot = MakeAi(world, AiFor(medals), medals, StrengthOf(other), other.data.level);
    bot.thinkTime = 2.4f - 1.8f * LeagueShare(bot.leagueId);  // they learn from league to league
    return bot;
}

Contestant MakeBot(World& world, int medals) {
    const float share = LeagueShare(StaticDataManager::GetLeagueForMedals(medals));
    const int level = static_cast<int>(share * static_cast<float>(StaticDataManager::GetMaxPlayerLevel()));
    Contestant bot = MakeAi(world, AiFor(medals), medals, share, static_cast<std::uint32_t>(level));
    bot.thinkTime = OnlineMatch::QuickThinking;
    return bot;
}

Contestant MakeTrainer(World& world, int difficulty, const Contestant& other) {
    constexpr float thinkTimes[] = {3.5f, 1.8f, OnlineMatch::QuickThinking};
    Contestant trainer =
        MakeAi(world, StaticDataManager::GetEntityIdFromName("Trainer"), 0, StrengthOf(other), other.data.level);
    trainer.data.name = "Trainer";
    trainer.thinkTime = thinkTimes[std::clamp(difficulty, 0, 2)];
    return trainer;
}

}  // namespace Korrund
