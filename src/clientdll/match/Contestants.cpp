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

namespace Korrund {
namespace {

constexpr int HeroRarity = 4;
constexpr std::uint64_t FirstBot = 0x80000000;  // owner ids below are players'

// How far the cards have come, from 0 to 1. Rarer cards have fewer levels.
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

void GiveDeck(Contestant& bot, const CardDecks& deck, float strength) {
    const std::array<EntityId, 9> ids = deck.AsArray();
    for (std::size_t i = 0; i < ids.size(); i++) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(ids[i]);
        const int levels = card && i > 0 ? std::max(StaticDataManager::GetCardMaxLevel(card->rarity), 0) : 0;
        bot.deck[i] = {ids[i], static_cast<std::uint32_t>(std::lround(strength * static_cast<float>(levels)))};
    }
}

// A hero and eight different cards.
CardDecks DrawDeck(World& world) {
    std::vector<EntityId> heroes, cards;
    for (const CardObj& row : StaticDataManager::GetInitialTransaction()->AvailCards) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(row.Card);
        if (card) (card->rarity == HeroRarity ? heroes : cards).push_back(row.Card);
    }
    const auto draw = [&](std::vector<EntityId>& from) {
        if (from.empty()) return EntityId{0};
        const auto drawn = from.begin() + world.Random(static_cast<std::uint32_t>(from.size()));
        const EntityId id = *drawn;
        from.erase(drawn);
        return id;
    };
    CardDecks deck;
    deck.Heroe = draw(heroes);
    for (EntityId CardDecks::*card : {&CardDecks::Card1, &CardDecks::Card2, &CardDecks::Card3, &CardDecks::Card4,
                                      &CardDecks::Card5, &CardDecks::Card6, &CardDecks::Card7, &CardDecks::Card8})
        deck.*card = draw(cards);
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

Contestant MakeContestant(const Player& player) {
    const PlayerDocument& document = player.document;
    Contestant one;
    one.leagueId = document.leagueid;
    one.data.name = document.name;
    one.data.owner = static_cast<std::uint64_t>(document.id);
    one.data.isHuman = true;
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
    const auto* hero = StaticDataManager::GetEntityComponent<GCard>(one.deck[0].id);
    if (document.mastery && hero)
        for (const HeroMasteryData& mastery : document.mastery->heroes)
            if (mastery.id == hero->matchObj) one.data.masteryLvl = static_cast<std::uint32_t>(mastery.lvl);
    return one;
}

Contestant MakeBot(World& world, int medals, const Contestant& other) {
    Contestant bot = MakeAi(world, AiFor(medals), medals, StrengthOf(other), other.data.level);
    bot.thinkTime = 2.4f - 1.8f * LeagueShare(bot.leagueId);  // they learn from league to league
    return bot;
}

Contestant MakeBot(World& world, int medals) {
    const float share = LeagueShare(StaticDataManager::GetLeagueForMedals(medals));
    const int level = static_cast<int>(share * static_cast<float>(StaticDataManager::GetMaxPlayerLevel()));
    Contestant bot = MakeAi(world, AiFor(medals), medals, share, static_cast<std::uint32_t>(level));
    bot.thinkTime = 0.7f;
    return bot;
}

Contestant MakeTrainer(World& world, int difficulty, const Contestant& other) {
    constexpr float thinkTimes[] = {3.5f, 1.8f, 0.7f};
    Contestant trainer =
        MakeAi(world, StaticDataManager::GetEntityIdFromName("Trainer"), 0, StrengthOf(other), other.data.level);
    trainer.data.name = "Trainer";
    trainer.thinkTime = thinkTimes[std::clamp(difficulty, 0, 2)];
    return trainer;
}

}  // namespace Korrund
