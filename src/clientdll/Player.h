#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Contract/PlayerDoc.h"

namespace Korrund {

struct User;
class World;

// The node "/game/player": what the front end mirrors, and two lists that it reads as they are.
struct PlayerDocument : PlayerDoc {
    Corvane::RawJson achievements{"[]"};
    Corvane::RawJson mails{"[]"};
    FIELDS_FROM(PlayerDocument, PlayerDoc, achievements, mails)
};

// A player as the servers keep him: his part of the document, and what the front end doesn't see. A feature keeps
// what else it knows of him in a record of its own, by his dbid (World::All).
struct Player {
    PlayerDocument document;
    std::vector<std::string> achievements;
    std::string tracking;  // what the phone last told of itself, as it came
    bool violent = false;  // his name is flagged as offensive
    FIELDS(Player, document, achievements, tracking, violent)

    std::int64_t Rank() const { return document.medals; }
};

// Makes a new player for the user and answers its identifier.
std::string AddPlayer(World& world, const User& user);
// One who owns nothing, in the lowest league.
Player& AddEmptyPlayer(World& world, const std::string& dbid, std::int32_t id);
// For developers: he has a name and has been through the guide, without its rewards. His daily bonus begins a day
// after he was made.
void MakeVeteran(Player& player);

// The node "/game/player": the player's own document with what the parts below add to it.
std::string DocumentText(World& world, const Player& player);

// DOCUMENT_PART(AddClan) lets `void AddClan(World&, const Player&, PlayerDocument&)` fill in what is not the player's
// own, or is kept in another form. It runs whenever something in the world has changed; only differences reach the
// front end.
struct DocumentPart {
    using Fill = void (*)(World& world, const Player& player, PlayerDocument& document);
    explicit DocumentPart(Fill fill);
};
#define DOCUMENT_PART(function) static const ::Korrund::DocumentPart partOf##function(function);

}  // namespace Korrund
