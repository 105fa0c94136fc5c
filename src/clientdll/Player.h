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

// A player as the servers keep him: his part of the document, and what the front end doesn't see.
struct Player {
    PlayerDocument document;
    std::vector<std::string> achievements;
    std::string tracking;  // what the phone last told of itself, as it came
    FIELDS(Player, document, achievements, tracking)
};

// Makes a new player for the user and answers its identifier.
std::string AddPlayer(World& world, const User& user);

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
