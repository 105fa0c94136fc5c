#pragma once

#include <cstdint>
#include <memory>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

// Packs the four letters of a component's type into the number that stands in its "Rtti".
constexpr std::uint32_t TypeCode(const char (&letters)[5]) {
    std::uint32_t code = 0;
    for (int i = 0; i < 4; i++) code = code << 8 | static_cast<unsigned char>(letters[i]);
    return code;
}

// The types that StaticDataManager::GetEntitiesPerType can look up.
enum class EntityType : std::uint32_t {
    Emote = TypeCode("GEMO"),
    Avatar = TypeCode("GAVA"),
    TowerSkin = TypeCode("GTOS"),
    RandomChest = TypeCode("GRCE"),
    CycleChest = TypeCode("GCYC"),
    Card = TypeCode("GCAR"),
    GoldMineFeature = TypeCode("GMFE"),
    MasteryFeature = TypeCode("GMXP"),
    EventTicketFeature = TypeCode("GETI"),
    EventPremiumFeature = TypeCode("GEPR"),
    MatchEntity = TypeCode("GMEN"),
    MatchMobile = TypeCode("GMMO"),
    MatchTitan = TypeCode("GMTI"),
    MatchSupport = TypeCode("GMSU"),
    MatchStatic = TypeCode("GMST"),
    MatchTower = TypeCode("GMTO"),
    MatchFactory = TypeCode("GFAC"),
    MatchConsumable = TypeCode("GMCO"),
    MatchSkill = TypeCode("GMSK"),
    MatchAreaSkill = TypeCode("GMAR"),
    MatchChainSkill = TypeCode("GMCA"),
    DeploymentSingleLine = TypeCode("GMSl"),
    DeploymentSinglePoint = TypeCode("GMSp"),
    DeployMultiArea = TypeCode("GMMa"),
    MatchMap = TypeCode("GMMA"),
    AI = TypeCode("GMFT"),
    AIPvP = TypeCode("GMAP"),
    MatchSkin = TypeCode("GMSk"),
    SpecialOffer = TypeCode("GSSO"),
    WarPass = TypeCode("WPAS"),
    WarPassConfig = TypeCode("WPAC"),
    TournamentEvent = TypeCode("GETO"),
    Quest = TypeCode("GQUE"),
    QuestList = TypeCode("GQLI"),
    ClanConfig = TypeCode("GCON"),
    ClanLevel = TypeCode("GCLE"),
    MasteryLevels = TypeCode("GMAL"),
};

struct ComponentClass {
    std::uint32_t code;
    const Type* type;
    std::unique_ptr<EntityComponent> (*create)();
};

// The class that a component with that code is read as; null when there is none.
const ComponentClass* FindComponentClass(std::uint32_t code);

// A component may keep the members of one of its classes in an object of this name: "gItem" for GItem.
bool IsClassMember(std::string_view member, const Type& type);

}  // namespace Korrund
