#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Contract/PlayerDoc.h"

namespace Korrund {

struct User;
class World;

// The node "/game/player": the records that the front end mirrors, and two lists that it reads as raw JSON.
struct PlayerDocument : PlayerDoc {
    RawJson achievements{"[]"};
    RawJson mails{"[]"};
    FIELDS_FROM(PlayerDocument, PlayerDoc, achievements, mails)
};

// A player on the servers: his part of the document, and data that the front end doesn't see. Features store further
// data in records of their own, by his dbid (World::All).
struct Player {
    PlayerDocument document;
    std::vector<std::string> achievements;
    std::string tracking;  // tracking data that the phone last sent, as JSON
    bool violent = false;  // his name is flagged as offensive
    FIELDS(Player, document, achievements, tracking, violent)

    std::int64_t Rank() const { return document.medals; }
};

// Makes a new player for the user and returns its identifier.
std::string AddPlayer(World& world, const User& user);
// A player without belongings, in the lowest league.
Player& AddEmptyPlayer(World& world, const std::string& dbid, std::int32_t id);
// For developers: gives him a name and completes the guide, without its rewards. His daily bonus begins a day after his
// account.
void MakeVeteran(Player& player);

// The node "/game/player" as JSON: the player's own document, and what the parts below add.
std::string DocumentText(World& world, const Player& player);

// DOCUMENT_PART(AddClan) lets `void AddClan(World&, const Player&, PlayerDocument&)` add data that isn't stored with
// the player, or is stored in another form. It runs whenever something in the world has changed; only differences reach
// the front end.
struct DocumentPart {
    using Fill = void (*)(World& world, const Player& player, PlayerDocument& document);
    explicit DocumentPart(Fill fill);
};
#define DOCUMENT_PART(function) static const ::Korrund::DocumentPart partOf##function(function);

}  // namespace Korrund
