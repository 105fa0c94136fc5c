#pragma once

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Enum.h"
#include "clientdll/Registered.h"

namespace Korrund {

class World;
struct Player;

// The actions that quests, achievements and tournaments count. In the game's data each is "Action" followed by its
// name.
ENUM(Action, PlayMatch, WinMatch, WinStar, DefeatTower, PlayCard, PlayCardGround, PlayCardAir, PlayCardSpell,
     PlayCardBuilding, PlayCardGroup, PlayCardGiant, PlayHero, WinHero, OpenChest, UpgradeCard, DonateSkulls,
     InviteFriend, PlayEvent, WinFlawless, PlayDuel)

EntityId ActionId(Action action);  // the entity by which quests and tournaments refer to it

// Counts an action of the player. `subject` is the hero or card that he did it with, where that matters.
void Count(World& world, Player& player, Action action, int times = 1, EntityId subject = 0);

struct Counted {
    Action action;
    int times;  // above 0
    EntityId subject;
};

// ON_COUNT(AdvanceQuests) calls `void AdvanceQuests(World&, Player&, const Counted&)` in the same transaction.
struct CountListener {
    void (*hear)(World& world, Player& player, const Counted& counted);
};
#define ON_COUNT(function) static const ::Korrund::Registered<::Korrund::CountListener> onCount##function({function});

}  // namespace Korrund
