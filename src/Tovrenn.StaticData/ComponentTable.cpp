/*
 * Maps four-letter codes and the designers' names to component classes. The table is built, sorted
 * and checked for duplicate codes at compile time, so the lookups only read it and return a
 * pointer into it, or null. FindComponentClass searches by code, FindComponentNamed by name with a
 * few extra names for shared classes, and IsClassMember tells whether a member's name in the data
 * belongs to a given type.
 */
#include "Tovrenn.StaticData/ComponentTable.h"

#include <algorithm>
#include <array>

#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/ComponentNames.h"
#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/WarPass.h"

namespace Korrund {
namespace {

// The array of five chars admits exactly four letters and the closing null, so a code of another
// length does not compile. The lambda makes a default-constructed T for callers that know only the
// code.
template <class T>
constexpr ComponentClass Class(const char (&letters)[5]) {
    return {TypeCode(letters), &T::RecordType, [] { return std::unique_ptr<EntityComponent>(std::make_unique<T>()); }};
}

// Classes without a line here are only bases of others.
constexpr std::array classes = [] {
    // The size is deduced from the entries, and since they are sorted below, a new line may stand
    // anywhere. One class may have several codes, as GItem does, but each code only one class.
    std::array all = {
        Class<GItem>("GITE"),
        Class<GItem>("GEMO"),
        Class<GItem>("GAVA"),
        Class<GItem>("GTOS"),
        Class<GChest>("GCHE"),
        Class<GRandomChest>("GRCE"),
        Class<GFortuneChest>("GFOC"),
        Class<GCycleChest>("GCYC"),
        Class<GItemCylce>("GICY"),
        Class<GCard>("GCAR"),
        Class<GCardSkin>("GCSK"),
        Class<GGoldMineFeature>("GMFE"),
        Class<GDailyRewardFeature>("DRFE"),
        Class<GMatchMasteryFeature>("GMXP"),
        Class<GEventTicketFeature>("GETI"),
        Class<GEventPremiumFeature>("GEPR"),
        Class<GInitialTransaction>("GITR"),
        Class<GMatchPlayer>("GMpl"),
        Class<GMatchPlayerLevel>("GMPl"),
        Class<GAchievement>("GACI"),
        Class<GDailyBonus>("DAIB"),
        Class<GDailyReward>("DAIR"),
        Class<GGoldMine>("GODM"),
        Class<GGoldMineConfig>("GOCF"),
        Class<GMatchEntity>("GMEN"),
        Class<GMatchMobile>("GMMO"),
        Class<GMatchTitan>("GMTI"),
        Class<GMatchSupport>("GMSU"),
        Class<GMatchStatic>("GMST"),
        Class<GMatchTower>("GMTO"),
        Class<GMatchFactory>("GFAC"),
        Class<GMatchConsumable>("GMCO"),
        Class<GMatchSkill>("GMSK"),
        Class<GMatchAreaSkill>("GMAR"),
        Class<GMatchChainSkill>("GMCA"),
        Class<GMatchBuff>("GBUF"),
        Class<GMatchAttributesBuff>("GatB"),
        Class<GMatchAttributesBuff>("GtTB"),
        Class<GMatchEventTickBuff>("GEtB"),
        Class<GMatchInfectBuff>("GBif"),
        Class<GMatchChargeBuff>("GCAB"),
        Class<GMatchDropBuff>("GBdr"),
        Class<GMatchStateBuff>("GBsb"),
        Class<GMatchAura>("GAUR"),
        Class<GMatchDeploySingleLine>("GMSl"),
        Class<GMatchDeploySinglePoint>("GMSp"),
        Class<GMatchDeployMultiArea>("GMMa"),
        Class<GMatchMap>("GMMA"),
        Class<GMatchAiFTUE>("GMFT"),
        Class<GMatchAiPVP>("GMAP"),
        Class<GMatchActionSpawnUnit>("GMsu"),
        Class<GMatchSkin>("GMSk"),
        Class<GMatchLeague>("GMLE"),
        Class<GMatchSeasonLeague>("GmSL"),
        Class<GMatchServerSetup>("GMSS"),
        Class<GMatchMakingConfig>("GMMC"),
        Class<GShopEntry>("GSHE"),
        Class<GShopConfig>("GSCF"),
        Class<GShopSpecialOffer>("GSSO"),
        Class<GShopDynamicOffer>("GSDO"),
        Class<GShopTimedOffer>("GSTO"),
        Class<GWarPass>("WPAS"),
        Class<GWarPassConfig>("WPAC"),
        Class<GWarPassRewards>("WPRE"),
        Class<GWarChest>("WCHE"),
        Class<GEventTournament>("GETO"),
        Class<GEventTournament2vs2>("GE2T"),
        Class<GEventPlanner>("GEPL"),
        Class<GEventRewardRoad>("GERR"),
        Class<GTournament>("GTou"),
        Class<GTournaments>("GTOu"),
        Class<GQuest>("GQUE"),
        Class<GConditionalRewardQuest>("GCRQ"),
        Class<GQuestList>("GQLI"),
        Class<GClanConfig>("GCON"),
        Class<GClanLevel>("GCLE"),
        Class<GMatchMastery>("GMAS"),
        Class<GMatchMasteryConfig>("GMCF"),
        Class<GMatchMasteryLevels>("GMAL"),
    };
    // FindComponentClass searches by halves and depends on this order.
    std::ranges::sort(all, {}, &ComponentClass::code);
    return all;
}();

// Sorting puts equal codes side by side, so comparing neighbours is enough to find a duplicate.
// Codes that differ only in case, such as GMMa and GMMA, count as different.
static_assert(std::ranges::adjacent_find(classes, {}, &ComponentClass::code) == classes.end(),
              "a code has two classes");

}  // namespace

const ComponentClass* FindComponentClass(std::uint32_t code) {
    const auto found = std::ranges::lower_bound(classes, code, {}, &ComponentClass::code);
    // For an unknown code, lower_bound gives the next larger one or the end, hence both tests.
    return found != classes.end() && found->code == code ? &*found : nullptr;
}

const ComponentClass* FindComponentNamed(std::string_view name) {
    // Names for codes whose class is named after another code.
    constexpr std::pair<std::string_view, std::uint32_t> kinds[] = {{"Emote", TypeCode("GEMO")},
                                                                    {"Avatar", TypeCode("GAVA")},
                                                                    {"TowerSkin", TypeCode("GTOS")},
                                                                    {"GMatchTickBuff", TypeCode("GtTB")}};
    // These names come first, because they stand for a code and not for the name of a class: Emote
    // finds GEMO, although its class is GItem.
    for (const auto& [kind, code] : kinds)
        if (kind == name) return FindComponentClass(code);
    // Codes listed in kinds are passed over, otherwise a class with several codes would give
    // whichever sorts first. GItem has GITE, GEMO, GAVA and GTOS, and only GITE is left for its
    // own name.
    const auto found = std::ranges::find_if(classes, [&](const ComponentClass& component) {
        return component.type->name == name && std::ranges::find(kinds, component.code, [](const auto& kind) {
                                                   return kind.second;
                                               }) == std::end(kinds);
    });
    return found != classes.end() ? &*found : nullptr;
}

bool IsClassMember(std::string_view member, const Type& type) {
    if (type.name == "GEventPlanner") return member == "gEventPlaner";  // spelled so in the data
    if (!type.name.starts_with('G')) return member == type.name;
    // Apart from the first letter the names must be equal: gMatchMobile belongs to GMatchMobile.
    // Comparing sizes first makes member[0] valid, as type.name isn't empty here.
    return member.size() == type.name.size() && member[0] == 'g' && member.substr(1) == type.name.substr(1);
}

}  // namespace Korrund
