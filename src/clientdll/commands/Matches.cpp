// Commands that start a match or change the running one. Changes become orders, so that every phone in the match sees
// them.

#include <algorithm>
#include <cmath>
#include <sstream>

#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/Command.h"
#include "clientdll/Connection.h"
#include "clientdll/World.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/Matches.h"
#include "clientdll/match/PhoneMatch.h"
#include "clientdll/match/Watching.h"

namespace Korrund {
namespace {

// Reads the arguments of a command one after the other.
class MatchWords {
public:
    // The words are split at blanks alone. Quotes have no meaning here, so the names of cards,
    // maps and events must be given as one word.
    explicit MatchWords(std::string_view text) : words_{std::string(text)} {}

    // Blanks are skipped before the test for the end, so trailing ones don't pass for another
    // argument. It reads from the stream, which is why it isn't const.
    bool HasMore() { return !(words_ >> std::ws).eof(); }
    std::string Next(const std::string& what) {
        std::string word;
        if (!(words_ >> word)) throw Error(what + " is missing");
        return word;
    }
    double Number(const std::string& what, double least, double most) {
        const double number = NumberFrom(Next(what));
        // Written as a negated comparison so that a NaN is refused as well: each comparison with
        // it is false.
        if (!(number >= least && number <= most)) throw Error(what + " is out of range");
        return number;
    }
    // The range is checked before the fraction is cut off: 2.7 becomes 2, but 1.5 is refused where
    // the most is 1. `most` must fit into 32 bits; the largest used here is 1e9.
    std::int32_t Whole(const std::string& what, double most) {
        return static_cast<std::int32_t>(Number(what, 0, most));
    }

private:
    std::istringstream words_;
};

// Three spellings are accepted: the id as a number, the asset's id, or the name that the static
// data knows.
bool IsCalled(EntityId id, const std::string& assetId, const std::string& word) {
    return word == std::to_string(id) || word == assetId || StaticDataManager::GetEntityIdFromName(word) == id;
}

EntityId CardCalled(const std::string& word) {
    for (const EntityId id : StaticDataManager::Cards())
        if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
            card && IsCalled(id, card->assetId, word))
            return id;
    throw Error("there is no card " + word);
}

EntityId MapCalled(const std::string& word) {
    for (const Entity* entity : StaticDataManager::GetEntitiesPerType(EntityType::MatchMap))
        if (IsCalled(entity->id, GetComponent<GMatchMap>(entity)->sceneAssetId, word)) return entity->id;
    throw Error("there is no map " + word);
}

// "Event" and "Event2vs2" mean the first event of that kind in the plan.
MatchKind KindCalled(const std::string& word) {
    MatchKind kind;
    const bool isType = ParseEnum(word, kind.type) && kind.type != EMatchType::none;
    // A type that is no event is complete by itself. For "Event" and "Event2vs2" the search goes
    // on, because the match also needs the event's id and guid from the plan.
    if (isType && !IsEvent(kind.type)) return kind;
    for (const EventPlanning& planned : StaticDataManager::GetEventPlanner()) {
        const auto* event = StaticDataManager::GetEntityComponent<GEvent>(planned.event);
        const bool hasTeams = StaticDataManager::GetEntityComponent<GEventTournament2vs2>(planned.event);
        const EMatchType type = hasTeams ? EMatchType::Event2vs2 : EMatchType::Event;
        // A type word takes the first planned event whose type is the same; any other word must
        // name the event itself. The type is derived from the event's components, so naming an
        // event with teams gives Event2vs2.
        if (event && (isType ? type == kind.type : IsCalled(planned.event, event->assetId, word)))
            return {type, planned.event, planned.guid};
    }
    throw Error(word + " is neither a type of match nor an event");
}

Contestant OwnContestant(Connection& connection) {
    if (!connection.Me()) throw Error("no player is logged in");
    return MakeContestant(connection.Servers(), *connection.Me());
}

void StartByCommand(Connection& connection, MatchWords& words) {
    World& world = connection.Servers();
    const Contestant me = OwnContestant(connection);
    const std::string type = words.Next("TYPE");
    // "Watch" is no type of match and must be caught before KindCalled, which would refuse it. It
    // gives a match of bots at the player's medals. Any other word puts the player alone into the
    // first team and leaves the second empty.
    MatchPlan plan = type == "Watch" ? BotsOnly(world, {}, static_cast<int>(me.data.medals))
                                     : MatchPlan{KindCalled(type), {{{me}, {}}}};
    // Without MAP the plan's mapId stays as it was made.
    if (words.HasMore()) plan.mapId = MapCalled(words.Next("MAP"));
    const MatchRecord& match = StartMatch(world, std::move(plan));
    if (type == "Watch")
        WatchMatch(connection, match);
    else
        TakeSeat(connection);
}

void WatchByCommand(Connection& connection, MatchWords& words) {
    World& world = connection.Servers();
    // This is asked even when MEDALS is given, so the command needs a player who is logged in.
    const int own = static_cast<int>(OwnContestant(connection).data.medals);
    const MatchKind kind = KindCalled(words.Next("TYPE"));
    // The optional words are told apart by their order only. Whoever wants to give SECONDS must
    // give MEDALS too, and BOLD needs both.
    const int medals = words.HasMore() ? words.Whole("MEDALS", 100'000) : own;
    MatchPlan plan = BotsOnly(world, kind, medals);
    const double seconds = words.HasMore() ? words.Number("SECONDS", 0, 60) : 0;
    // Without SECONDS, or with 0, the bots keep the thinking that BotsOnly gave them. Otherwise
    // every bot in both teams gets the same time and counts as like a person.
    for (std::vector<Contestant>& team : plan.teams)
        for (Contestant& bot : team)
            if (seconds > 0) {
                bot.thinkTime = static_cast<float>(seconds);
                bot.isLikePerson = true;
            }
    const bool isBold = words.HasMore() && words.Whole("BOLD", 1);
    // Only the first team is touched, so a bold team can be watched against an ordinary one. The
    // flag is written without BOLD too, and is then false.
    for (Contestant& bot : plan.teams[0]) bot.isBold = isBold;
    WatchMatch(connection, StartMatch(world, std::move(plan)));
}

// Only builds the order; CommandMatch hands it to the match. Orders made with own() need a seat
// and fail on a phone that only watches. "put" and "health" name a team instead, and "rest" and
// "skip" need neither, so they work for a watcher too.
MatchOrder OrderCalled(const std::string& name, MatchWords& words, const PhoneMatch& match) {
    const auto own = [&](OrderKind kind) {
        if (!match.Seat()) throw Error("this phone only watches");
        return MatchOrder{.kind = kind, .seat = static_cast<std::uint32_t>(*match.Seat())};
    };
    const auto team = [&] { return static_cast<std::uint32_t>(words.Whole("TEAM", 1)); };  // the team's first seat
    MatchOrder order;
    if (name == "put") {
        order.kind = OrderKind::Put;
        order.id = CardCalled(words.Next("CARD"));
        order.seat = team();
        order.x = static_cast<float>(words.Number("X", -50, 50));
        order.y = static_cast<float>(words.Number("Y", -50, 50));
    } else if (name == "rest") {
        order.kind = OrderKind::Rest;
    } else if (name == "energy") {
        order = own(OrderKind::Energy);
        order.number = words.Whole("N", Hand::MaxEnergy);
    } else if (name == "hand") {
        order = own(OrderKind::Hand);
        // The loop runs at least once, so "hand" without a card fails in Next and can't send an
        // empty hand.
        do order.cards.push_back(CardCalled(words.Next("CARD")));
        while (words.HasMore());
    } else if (name == "skip") {
        order.kind = OrderKind::Skip;
        // A larger number is cut to the longest match before it is turned into ticks, so "skip
        // 1000000" is a valid way to the end. The product is rounded to the nearest tick.
        const double seconds = std::min(words.Number("SECONDS", 0, 1e9), SharedMatch::Longest);
        order.number = static_cast<std::int32_t>(std::lround(seconds * OnlineMatch::TicksPerSecond));
    } else if (name == "health") {
        order.kind = OrderKind::Health;
        order.seat = team();
        order.text = words.Next("hero, left, right or others");
        if (order.text != "hero" && order.text != "left" && order.text != "right" && order.text != "others")
            throw Error("the target must be hero, left, right or others");
        order.number = words.Whole("N", 1e9);
    } else if (name == "auto") {
        order = own(OrderKind::Auto);
        // An Auto order uses the general fields for its own ends: x is the thinking time in
        // seconds, y the share of mistakes from 0 to 1, and number is 1 for bold. Left out, they
        // are QuickThinking, 0 and 0.
        order.x = words.HasMore() ? static_cast<float>(words.Number("SECONDS", 0.1, 60)) : OnlineMatch::QuickThinking;
        order.y = words.HasMore() ? static_cast<float>(words.Number("MISTAKES", 0, 1)) : 0;
        order.number = words.HasMore() ? words.Whole("BOLD", 1) : 0;
    } else {
        throw Error("there is no \"match " + name + "\"");
    }
    return order;
}

void CommandMatch(Connection& connection, std::string_view arguments) {
    MatchWords words(arguments);
    const std::string name = words.Next("what to do");
    // "start", "watch" and "search" come before the test for a running match, because they are
    // what leads to one. Everything below needs the match that this phone is in.
    if (name == "start") return StartByCommand(connection, words);
    if (name == "watch") return WatchByCommand(connection, words);
    if (name == "search") {
        if (!SearchMatch(connection, KindCalled(words.Next("TYPE")))) throw Error("the player is busy");
        return;
    }
    PhoneMatch* match = connection.match.get();
    if (!match) throw Error("this phone is in no match");
    if (name == "hash") return connection.Print(std::to_string(match->Match().Hash()));
    if (name == "watchers") {
        // The phone can still hold its match when the world's record is gone, so the record is
        // looked up separately, under the id as decimal text. The number of watchers is written
        // straight into it and doesn't become an order.
        MatchRecord* record = connection.Servers().All<MatchRecord>().Find(std::to_string(match->Id()));
        if (!record) throw Error("the match is over");
        record->simulatedWatchers = static_cast<std::uint32_t>(words.Whole("N", 999));
        return;
    }
    match->Arrange(OrderCalled(name, words, *match));
}
COMMAND(
    "match",
    "start TYPE [MAP], search TYPE, watch TYPE [MEDALS [SECONDS [BOLD]]] (TYPE: Ranking, ..., an event; start Watch: "
    "two bots); put CARD TEAM X Y, rest, energy N, hand CARD..., skip SECONDS, health TEAM hero|left|right|others N, "
    "auto [SECONDS [MISTAKES [BOLD]]], hash, watchers N",
    CommandMatch)

void CommandSearchTime(Connection& connection, std::string_view seconds) {
    MatchWords words(seconds);
    // No word and 0 differ: without a word nullopt is passed and the time is drawn again, while 0
    // fixes a search that lasts no time.
    FixSearchTime(connection.Servers(),
                  words.HasMore() ? std::optional(words.Number("SECONDS", 0, 1e6)) : std::nullopt);
}
COMMAND("search", "SECONDS: so long the next searches for a match last; without them it is drawn", CommandSearchTime)

}  // namespace
}  // namespace Korrund
