/*
 * Builds a ready-made conversation in memory. SampleChat prepares the payloads, then appends one
 * message after another through its local add(), which builds each with SampleMessage and returns
 * it so that reactions, a notice or a request can be attached. The order of the calls sets the ids
 * and times.
 */
#include "Tovrenn.Runtime/community/chat/SampleChat.h"

#include "Tovrenn.Contract/ClanPayloads.h"

namespace Korrund {
namespace {

const std::vector<EntityId> sampleCards = {9, 34, 82, 238, 45, 1003, 1008, 1014};
constexpr EntityId sampleHero = 791;

TeamMemberData SamplePlayer(const std::string& name, int stars = 0) {
    TeamMemberData player;
    player.id = player.name = name;
    player.hero = sampleHero, player.cards = sampleCards, player.stars = stars;
    player.clanName = "Fen Lanterns", player.clanBg = "pennant", player.clanSymbol = "lantern-flame";
    player.clanColor = ClanLogoConfiguration::FromString("3:5");
    return player;
}

// Notices without a match use MatchSystemMessage as well; their data then stays empty.
std::shared_ptr<SystemMessage> SampleNotice(const char* kind, std::optional<ClanMatchResultData> match = {}) {
    auto notice = std::make_shared<MatchSystemMessage>();
    notice->id = kind;
    notice->data = std::move(match);
    return notice;
}

}  // namespace

ClanMessage SampleMessage(std::string id, const std::string& author, std::string text, Time time) {
    ClanMessage message;
    message.id = std::move(id), message.text = std::move(text), message.type = "Normal";
    // The cast comes before the division to keep the fraction: 1500 ms become 1.5 s.
    message.time = {static_cast<double>(time.milliseconds) / 1000};
    ClanMemberData& member = message.author.emplace();
    message.member = member.name = author;
    // The avatar follows from the length of the name, so an author keeps the same one: "Osric"
    // gets "05", "Tamsin" gets "06".
    member.type = "Master", member.avatar = "0" + std::to_string(author.size() % 8), member.isPlayer = author == "me";
    return message;
}

std::vector<ClanMessage> SampleChat(Time now) {
    std::vector<ClanMessage> chat;
    // The returned reference is valid only until the next add(), since a growing vector may move
    // its messages.
    const auto add = [&](const char* author, std::string text, const char* type = "Normal") -> ClanMessage& {
        // Ten seconds apart: the first message is 200 seconds old, the tenth 110.
        const Time time = now.AddSeconds(static_cast<double>(chat.size()) * 10 - 200);
        chat.push_back(SampleMessage(std::to_string(chat.size()), author, std::move(text), time));
        chat.back().type = type;
        return chat.back();
    };
    ClanUserDeck deck;
    deck.slots = {sampleHero};
    // The hero goes first, because ClanDeckWidget reads the first slot as the hero and the others
    // as cards.
    deck.slots.insert(deck.slots.end(), sampleCards.begin(), sampleCards.end());
    ClanTeamMatchRequest teams;
    teams.teama.members = {SamplePlayer("Osric")};
    ClanCoopRequest coop;
    coop.team = {SamplePlayer("Tamsin")};
    coop.eventTickets = 3;
    const TeamData blue{{SamplePlayer("Osric", 3), SamplePlayer("Edda")}}, red{{SamplePlayer("Bram", 1)}};

    add("Edda", "{}", "System").systemMessage = SampleNotice("member_joined_clan");
    add("Osric", "Two days left. Who plays tonight?").reactions = {{"me", "cheer", true}, {"Bram", "smile"}};
    add("me", "I am in. My frogs are hungry.");
    add("Bram", ChatTextOf(deck));
    // The text is "{}" because the rows for matches and requests reject an empty one.
    add("Tamsin", "{}", "Encoded").encodedMessage = std::make_shared<ClanDuelRequest>("No mercy this time!");
    add("Tamsin", ChatTextOf(ClanUserEmote("cheer")));
    add("Osric", "{}", "System").systemMessage = SampleNotice("member_duel_clan", {{-1, "ClanDuel", blue, red}});
    add("Osric", "{}", "Encoded").encodedMessage = std::make_shared<ClanTeamMatchRequest>(teams);
    add("Osric", "{}", "System").systemMessage = SampleNotice("member_duel_clan", {{0, "ClanDuel2vs2", blue, red}});
    add("Tamsin", "{}", "Encoded").encodedMessage = std::make_shared<ClanCoopRequest>(coop);
    return chat;
}

}  // namespace Korrund
