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
#include "clientdll/economy/Collection.h"
#include "clientdll/match/MatchNumbers.h"
#include "clientdll/match/OnlineMatch.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Opponents.h"
#include "clientdll/population/Population.h"

namespace Korrund {
namespace {

constexpr std::uint64_t FirstBot = 0x80000000;  // smaller owner ids belong to players

// A random hero and eight different random cards.
std::array<EntityId, 9> DrawMixedDeck(World& world) {
    std::vector<EntityId> heroes = AllCards(true), cards = AllCards(false);
    std::array<EntityId, 9> deck{DrawFrom(world, heroes)};
    for (EntityId& card : std::span(deck).subspan(1)) card = DrawFrom(world, cards);
    return deck;
}

template <class List>
const auto& OneOf(World& world, const List& list) {
    if (list.empty()) throw Error("the game data has no decks or names for bots");
    return list[world.Random(static_cast<std::uint32_t>(list.size()))];
}

Contestant MakeAi(World& world, EntityId ai, std::span<const EntityId> deck, int medals, float strength,
                  std::uint32_t level) {
    Contestant bot;
    bot.data.name = OneOf(world, StaticDataManager::GetSrvSetup()->AiNames).Name;
    bot.data.owner = FirstBot + world.Random(1u << 30);
    bot.data.aiId = ai;
    bot.data.medals = static_cast<std::uint32_t>(std::max(medals, 0));
    bot.data.avatar = "0" + std::to_string(world.Random(4));
    bot.data.level = level;
    bot.leagueId = StaticDataManager::GetLeagueForMedals(std::max(medals, 0));
    GiveDeck(bot, deck, strength);
    return bot;
}

std::size_t PlaceInLadder(EntityId league) {
    const auto leagues = StaticDataManager::Leagues();
    return static_cast<std::size_t>(std::ranges::find(leagues, league) - leagues.begin());
}

float LeagueShare(EntityId league) {
    return static_cast<float>(PlaceInLadder(league)) /
           static_cast<float>(std::max<std::size_t>(StaticDataManager::Leagues().size(), 1));
}

template <class T>
T InLeague(EntityId league, const std::vector<T>& numbers) {
    return numbers.at(std::min(PlaceInLadder(league), numbers.size() - 1));
}

void GiveSkill(Contestant& bot) {
    const auto& numbers = ServerNumbers<BotNumbers>();
    const std::vector<BotSkill>& skills = numbers.skills;
    const auto medals = static_cast<std::int32_t>(bot.data.medals);
    const auto next = std::ranges::upper_bound(skills, medals, {}, &BotSkill::medals);
    const BotSkill& above = next == skills.end() ? skills.back() : *next;
    const BotSkill& below = next == skills.begin() ? above : next[-1];
    const int between = above.medals - below.medals;
    const float share = between ? static_cast<float>(medals - below.medals) / static_cast<float>(between) : 0;
    const double own = 2 * Chance{bot.data.owner}.Share() - 1;  // -1 to 1, always the same for one simulated player
    bot.thinkTime =
        std::lerp(below.thinkTime, above.thinkTime, share) * std::pow(numbers.differences, static_cast<float>(own));
    bot.mistakes = std::lerp(below.mistakes, above.mistakes, share);
}

Contestant MakePlainBot(World& world, int medals, float strength, std::uint32_t level) {
    const std::array<EntityId, 9> deck =
        world.Server().mixesDecks ? DrawMixedDeck(world) : DrawDeck(medals, world.Dice());
    Contestant bot = MakeAi(world, AiFor(medals), deck, medals, strength, level);
    GiveSkill(bot);
    return bot;
}

}  // namespace

std::int32_t LostMedalsIn(EntityId league) {
    return InLeague(league, ServerNumbers<MatchNumbers>().lostMedals);
}

// --- decks

std::vector<EntityId> AllCards(bool heroes) {
    std::vector<EntityId> found;
    for (const CardObj& row : StaticDataManager::GetInitialTransaction()->AvailCards) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(row.Card);
        if (card && IsHero(*card) == heroes) found.push_back(row.Card);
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
    std::vector<PublicCard> deck;
    for (const DeckCard& held : contestant.deck) deck.push_back({held.id, static_cast<std::int32_t>(held.level)});
    return static_cast<float>(CardStrengthOf(deck));
}

DeckCard AtStrength(EntityId id, float strength) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
    const int levels = card && !IsHero(*card) ? std::max(StaticDataManager::GetCardMaxLevel(card->rarity), 0) : 0;
    return {id, static_cast<std::uint32_t>(std::lround(strength * static_cast<float>(levels)))};
}

void GiveDeck(Contestant& contestant, std::span<const EntityId> deck, float strength) {
    std::ranges::transform(deck, contestant.deck.begin(), [&](EntityId id) { return AtStrength(id, strength); });
}

// --- contestants

Contestant MakeContestant(World& world, const Player& player, EntityId otherHero) {
    const PlayerDocument& document = player.document;
    const PublicPlayer shown = LookUpPlayer(world, document.dbid).value();
    Contestant one;
    one.dbid = shown.id;
    one.leagueId = shown.leagueid;
    MatchPlayerData& data = one.data;
    data.name = shown.name;
    data.isViolent = shown.violent;
    data.owner = static_cast<std::uint64_t>(document.id);
    data.medals = static_cast<std::uint32_t>(shown.medals);
    data.level = static_cast<std::uint32_t>(shown.level);
    data.towerId = document.towerid;
    if (FindInhabitant(world, shown.id)) GiveSkill(one);
    data.avatar = AvatarOf(shown.web3avatar, shown.avatar);
    data.country = shown.country;
    if (shown.clan) {
        data.clanName = shown.clan->name;
        data.isClanViolent = shown.clan->violent;
        data.clanBadgeFrameId = shown.clan->badgeframeid;
        data.clanBadgeSymbolId = shown.clan->badgesymbolid;
        data.clanBadgeColorId = shown.clan->badgecolor;
    }
    for (std::size_t i = 1; i < one.deck.size(); i++)
        one.deck[i] = {shown.cards[i].entity, static_cast<std::uint32_t>(shown.cards[i].level)};
    one.deck[0].id = IsSet(otherHero) ? otherHero : shown.cards[0].entity;
    if (IsSet(one.deck[0].id) && !StaticDataManager::GetEntityComponent<GCard>(one.deck[0].id))
        one.deck[0].id = AllCards(true).at(0);  // the game no longer has his hero
    data.skinId = IsSet(otherHero) ? 0 : shown.cards[0].skin;
    const auto hero = std::ranges::find(shown.heroes, one.deck[0].id, &PublicCard::entity);
    if (hero != shown.heroes.end()) data.masteryLvl = static_cast<std::uint32_t>(hero->level);
    return one;
}

Contestant MakeBot(World& world, const Contestant& other) {
    const int medals = std::max(0, static_cast<int>(other.data.medals + world.Random(61)) - 30);
    return MakePlainBot(world, medals, StrengthOf(other), other.data.level);
}

Contestant MakeBot(World& world, int medals) {
    const float share = LeagueShare(StaticDataManager::GetLeagueForMedals(medals));
    const int level = static_cast<int>(share * static_cast<float>(StaticDataManager::GetMaxPlayerLevel()));
    return MakePlainBot(world, medals, share, static_cast<std::uint32_t>(level));
}

Contestant MakeTrainer(World& world, int difficulty, const Contestant& other) {
    const std::vector<float>& thinkTimes = ServerNumbers<BotNumbers>().trainerThinkTimes;
    const EntityId ai = StaticDataManager::GetEntityIdFromName("Trainer");
    const auto* decks = StaticDataManager::GetEntityComponent<GMatchAi>(ai);
    if (!decks) throw Error("the game data has no trainer");
    Contestant trainer =
        MakeAi(world, ai, OneOf(world, decks->CardDecks).AsArray(), 0, StrengthOf(other), other.data.level);
    trainer.data.name = "Trainer";
    trainer.thinkTime = thinkTimes.at(std::min<std::size_t>(std::max(difficulty, 0), thinkTimes.size() - 1));
    return trainer;
}

void GoEasy(Contestant& bot, int defeats) {
    const auto& numbers = ServerNumbers<BotNumbers>();
    if (!bot.thinkTime || defeats < numbers.defeatsBeforeHelp) return;
    const int steps = std::min(defeats - numbers.defeatsBeforeHelp + 1, numbers.mostHelp);
    *bot.thinkTime *= 1 + numbers.helpPerDefeat * static_cast<float>(steps);
}

void NameApart(World& world, std::span<Contestant> contestants) {
    const auto& names = StaticDataManager::GetSrvSetup()->AiNames;
    for (Contestant& bot : contestants) {
        const auto isNamesake = [&](const Contestant& other) {
            return &other != &bot && other.data.name == bot.data.name;
        };
        while (bot.dbid.empty() && names.size() > contestants.size() && std::ranges::any_of(contestants, isNamesake))
            bot.data.name = OneOf(world, names).Name;
    }
}

}  // namespace Korrund
