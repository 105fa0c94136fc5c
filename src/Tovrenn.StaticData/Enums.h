/*
 * Names for numbers in the game data and matches, such as rarities, card types, targets,
 * attributes and currencies. A name's place in its list gives its value unless one is written, as
 * for Currency's unknown.
 */
#pragma once

#include "base/Enum.h"

namespace Korrund {

// Stored in plain int fields such as GCard::rarity: Common is 0 and Legendary 4, so the order must
// stay.
ENUM(RarityMode, Common, Rare, Epic, Unique, Legendary)  // heroes are the legendary cards
ENUM(CardType, GroundUnit, AirUnit, Defense, Spell, Structure, Hero, Robot)
ENUM(TargetType, Static, Mobile, Building, Aircraft, Support, Totem, Titan)
ENUM(Attributes, LifePoint, Health, Armor, Speed, ViewDistance, MainDamage, MainIgnoreArmor, MainCooldown,
     MainMinDistance, MainMaxDistance, SecondDamage, SecondIgnoreArmor, SecondCooldown, SecondMinDistance,
     SecondMaxDistance, DeathDamage, DeathIgnoreArmor, Targetable, LifeTime, Aura, SalveInterval, Silent)
ENUM(Actions, Death, GetDamage, StartSkill, NextSalve, StopSkill, ChangeTarget)
ENUM(BuffAttribute, Value, LifeTime)
ENUM(SkillAttribute, Damage, IgnoreArmor)
ENUM(EPlacementType, AreaOfEffect, LineOfEffect)
ENUM(EMatchType, none, FTUE, Ranking, Training, ClanDuel, ClanDuel2vs2, Event2vs2, Ranked2vs2, FriendDuel, Event)
ENUM(Currency, Gems, Gold, Premium, HToken, unknown = 100)
ENUM(ETournamentType, Season, Daily, Weekly)

}  // namespace Korrund
