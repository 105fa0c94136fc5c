/*
 * Collects the registered document parts and lets them complete a copy of the player's document
 * before it is written as JSON.
 */
#include "clientdll/Player.h"

#include "base/Json.h"

namespace Korrund {

RECORD(PlayerDocument)
RECORD(Player)

namespace {

// Created on first use, because parts register during static initialisation, whose order across
// files isn't fixed.
std::vector<DocumentPart::Fill>& Parts() {
    static std::vector<DocumentPart::Fill> parts;
    return parts;
}

}  // namespace

DocumentPart::DocumentPart(Fill fill) {
    Parts().push_back(fill);
}

std::string DocumentText(World& world, const Player& player) {
    // A copy, so that additions never reach the stored player.
    PlayerDocument document = player.document;
    for (const DocumentPart::Fill fill : Parts()) fill(world, player, document);
    return ToJson(document);
}

}  // namespace Korrund
