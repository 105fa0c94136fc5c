// Founding, finding, joining and running a clan.

#include "Tovrenn.Contract/requests/Clans.h"

#include <algorithm>

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Text.h"
#include "clientdll/ForbiddenWords.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/ClanChest.h"
#include "clientdll/clans/Members.h"
#include "clientdll/clans/SimulatedMembers.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/population/LookUp.h"

namespace Korrund {
namespace {

// FindClans applies this limit after sorting, so the first 50 in order are kept, not the first 50
// found.
constexpr std::size_t MostClansFound = 50;

// Conditions for founding and joining.
void CheckMayEnter(World& world, const Player& player) {
    const GInitialTransaction& rules = *StaticDataManager::GetInitialTransaction();
    const auto bans = std::ssize(player.document.clan->usr.clanbans);
    // Applicants count as well: BelongingOf also yields the clan of a player whose application is
    // pending.
    Require(!BelongingOf(world, player.document.dbid).clan, "AlreadyInClan");
    // A clanMaxBans below 1 switches the limit off. With 3, a player with two bans may enter and
    // one with three may not. A violent player is kept out either way.
    Require(!player.violent && (rules.clanMaxBans < 1 || bans < rules.clanMaxBans), "BannedFromClans");
}

// An id that the table doesn't list counts as locked. A badge of level 5 is open to a clan of
// level 5, but not to one of level 4.
bool IsUnlocked(const std::map<std::string, int>& unlockLevels, const std::string& id, const ClanProfilData& clan) {
    const auto found = unlockLevels.find(id);
    return found != unlockLevels.end() && found->second <= clan.GetLevel();
}

// Checks the form and copies it into the clan's profile.
void ApplyForm(World& world, const ClanCreationData& form, ClanProfilData& clan) {
    const std::string name = CleanText(form.name);
    // The name is checked both as written and cleaned. The cleaned one is what gets stored, and
    // the written one must not break the rules either.
    for (const std::string& written : {form.name, name}) {
        const std::string error = ClanFormError(written, form.description, HasForbiddenWord);
        Require(error.empty(), error);
    }
    const std::optional<std::string> namesake = ClanCalled(world, name);
    // A clan may keep its own name when it is edited. This compares ids, so the profile must have
    // its id before the form is applied.
    Require(!namesake || *namesake == clan.id, "ERROR_NAME_TAKEN");

    EClanType type{};
    Country country = Country::Any;
    Require(ParseEnum(form.type, type) && ParseEnum(form.country, country) && country != Country::Any);
    // An unchanged requirement passes even if it isn't among the thresholds that can be chosen.
    Require(form.requiredMedals == clan.requiredmedals || std::ranges::count(MedalThresholds(), form.requiredMedals));
    // The color is parsed and written back; only text that comes out unchanged is accepted, so
    // just one spelling of each logo is stored.
    Require(ClanLogoConfiguration::FromString(form.badgeColor).ToString() == form.badgeColor);
    Require(IsUnlocked(StaticDataManager::GetBadgeFramesUnlockLevel(), form.badgeFrameId, clan) &&
                IsUnlocked(StaticDataManager::GetBadgeSymbolsUnlockLevel(), form.badgeSymbolId, clan),
            "BadgeLocked");

    // Writing starts only after the last check. EditClan passes the stored profile itself, so a
    // check placed further down could leave a clan half edited.
    clan.name = name;
    clan.description = CleanText(form.description);
    clan.requiredmedals = form.requiredMedals;
    clan.type = form.type;
    clan.country = form.country;
    clan.badgeframeid = form.badgeFrameId;
    clan.badgesymbolid = form.badgeSymbolId;
    clan.badgecolor = form.badgeColor;
    clan.lastedit = {world.Now().Seconds()};
}

Reply<> CreateClan(Call& call, const ClanCreationData& form) {
    World& world = call.world;
    Player& me = call.Me();
    CheckMayEnter(world, me);
    Require(me.document.level >= StaticDataManager::GetInitialTransaction()->clanLockPlayerLevel, "LevelTooLow");
    Require(world.Now() >= CreateAllowedAt(me.document.clan->usr), "CreateCooldown");
    // Founders can't demand more medals than they have themselves.
    Require(form.requiredMedals <= me.document.medals, "InsufficientMedals");
    const int price = StaticDataManager::GetInitialTransaction()->clanCreationPrice;
    Require(me.document.gold >= price, "NotEnoughGold");

    // The profile is built apart from the stored clans, so a form that fails its checks doesn't
    // leave a clan behind.
    ClanProfilData profile;
    profile.id = world.RandomId();
    profile.creator = me.document.dbid;
    profile.created = me.document.clan->usr.clancreate = {world.Now().Seconds()};
    ApplyForm(world, form, profile);
    // The gold was checked above, but is taken only once the form has been accepted.
    Take(world, me, StaticDataManager::GoldId, price);
    // The clan is stored without members; Admit below adds the founder as its owner.
    Clan& clan = world.All<Clan>().Add(profile.id) = {profile, {}};
    PlanChest(world, clan, world.Now().AddSeconds(StaticDataManager::GetClanChestCooldown()));
    Admit(world, clan, me, EClanMemberType::Owner);
    return Accepted();
}
REQUEST(CreateClan)

ClanMemberData StandingOf(World& world, const std::string& dbid) {
    // Both pointers are dereferenced unchecked, so the caller must make sure that the player
    // exists and belongs to a clan.
    return MemberDataOf(world, *world.players.Peek(dbid), *BelongingOf(world, dbid).membership);
}

Reply<> EditClan(Call& call, const ClanCreationData& form) {
    World& world = call.world;
    const std::string& me = call.Me().document.dbid;
    // This is a reference to the stored profile, so ApplyForm changes the clan directly.
    ClanProfilData& clan = world.All<Clan>().Find(ClanOfMember(world, call.Me()))->profile;
    Require(MayEditClan(StandingOf(world, me)), "NoPermission");
    Require(world.Now() >= EditAllowedAt(clan), "ERROR_CLAN_CREATE_COOLDOWN");
    ApplyForm(world, form, clan);
    WriteNotice(world, clan.id, Notice(EClanNotice::member_edit_clan, me));
    return Accepted();
}
REQUEST(EditClan)

Reply<FindClanResult> FindClan(Call& call, const FindClanBody& body) {
    // Finds one clan by its name, whereas FindClans searches for a part of it.
    const std::optional<std::string> id = ClanCalled(call.world, CleanText(body.name));
    if (!id) return Refused("ClanNotFound");
    return FindClanResult{{}, *LookUpClan(call.world, *id)->clan};
}
REQUEST(FindClan)

bool Passes(const ClanProfilData& clan, const FindClansBody& filters) {
    // A filter that is missing or empty lets every value pass.
    const auto fits = [](const std::optional<std::string>& wanted, const std::string& value) {
        return !wanted || wanted->empty() || *wanted == value;
    };
    // Missing numbers are replaced by bounds that exclude nobody, such as the clan's own member
    // count for the maximum. A clan with 48 of 50 members has 2 spaces and fails a filter that
    // wants 3.
    return fits(filters.type, clan.type) && fits(filters.country, clan.country) &&
           clan.maxmembers - clan.members >= filters.spaces.value_or(0) &&
           clan.requiredmedals >= filters.medals.value_or(0) && clan.members >= filters.minmembers.value_or(0) &&
           clan.members <= filters.maxmembers.value_or(clan.members);
}

// Sorts clans by the medals that they require, the lowest first, then by strength.
Reply<FindClansResult> FindClans(Call& call, const FindClansBody& filters) {
    // Both sides are compared in capitals, so case doesn't matter. An empty part is found in every
    // name and thus leaves the choice to the filters.
    const std::string part = Capitals(CleanText(filters.name));
    FindClansResult found;
    for (const std::string& id : call.world.All<Clan>().Keys()) {
        const Clan& clan = *call.world.All<Clan>().Peek(id);
        if (Capitals(clan.profile.name).find(part) == std::string::npos) continue;
        // The filters need the profile from ProfileOf, not the stored one, so it is built only for
        // clans whose name fits.
        if (ClanProfilData profile = ProfileOf(call.world, clan); Passes(profile, filters))
            found.clans.push_back(std::move(profile));
    }
    // The medals are negated to put the strongest first among clans with the same requirement.
    // Equal clans keep the order of the keys.
    std::ranges::stable_sort(found.clans, {},
                             [](const ClanProfilData& clan) { return std::pair(clan.requiredmedals, -clan.medals); });
    // Without the minimum, resize would pad a short list with empty profiles.
    found.clans.resize(std::min(found.clans.size(), MostClansFound));
    return found;
}
REQUEST(FindClans)

Reply<> JoinClan(Call& call, const JoinClanBody& body) {
    World& world = call.world;
    Player& me = call.Me();
    Clan* clan = world.All<Clan>().Find(body.clan);
    Require(clan, "ClanNotFound");
    CheckMayEnter(world, me);
    // This concerns a ban from this very clan; CheckMayEnter only looks at the number of bans.
    Require(std::ranges::count(me.document.clan->usr.clanbans, body.clan) == 0, "Banned");
    Require(world.Now() >= JoinAllowedAt(me.document.clan->usr), "JoinCooldown");
    // A full clan refuses applications too, not just direct entry.
    Require(!IsFull(*clan), "IsFull");
    Require(me.document.medals >= clan->profile.requiredmedals, "InsufficientMedals");
    // The profile keeps its type as text, hence the comparison with the enum's name. Every type
    // but Public makes the player an applicant.
    if (clan->profile.type == EnumName(EClanType::Public)) {
        Admit(world, *clan, me, EClanMemberType::Normal);
        WelcomeSoon(world, me.document.dbid);
    } else {
        AddApplicant(world, *clan, me);
        DecideSoon(world, me.document.dbid);
    }
    return Accepted();
}
REQUEST(JoinClan)

Reply<> LeaveClan(Call& call) {
    // Pending applicants pass this check too, so the same request withdraws an application.
    Require(BelongingOf(call.world, call.Me().document.dbid).clan, "NotAMember");
    RemoveMember(call.world, call.Me().document.dbid);
    return Accepted();
}
REQUEST(LeaveClan)

void ChangeRole(World& world, Clan& clan, const ClanMemberData& actor, const ClanMemberData& target,
                const std::string& roleName) {
    // The role is preset to None and the result of ParseEnum isn't used; the choices below decide
    // whether the role is allowed.
    EClanMemberType role = EClanMemberType::None;
    ParseEnum(roleName, role);
    const RankChoices choices = RanksToGive(actor, target);
    const bool isPromotion = std::ranges::count(choices.promote, role);
    // A role that is in neither list can't be given by this actor to this target.
    Require(isPromotion || std::ranges::count(choices.demote, role), "NoPermission");
    // The result of the search isn't checked: ClanAction has already made sure that the target
    // belongs to this clan.
    std::ranges::find(clan.members, target.id, &Membership::id)->role = role;
    DecideSoonOnAll(world, clan);
    SystemMessage notice =
        Notice(isPromotion ? EClanNotice::member_promote_clan : EClanNotice::member_demote_clan, target.id);
    // Notice is given only the target, so the actor and the new role are added here.
    notice.actor = actor.id;
    notice.type = roleName;
    WriteNotice(world, clan.profile.id, notice);
}

Reply<> ClanAction(Call& call, const ClanActionBody& body) {
    World& world = call.world;
    Require(ClanOfMember(world, call.Me()) == body.clan, "NotAMember");
    Clan& clan = *world.All<Clan>().Find(body.clan);
    // Compares addresses of stored clans, so players of another clan or of none fail. Applicants
    // of this clan pass.
    Require(BelongingOf(world, body.member).clan == &clan, "MemberNotFound");
    // These are copies and stay valid after RemoveMember.
    const ClanMemberData actor = StandingOf(world, call.Me().document.dbid), target = StandingOf(world, body.member);
    Require(actor.id != target.id, "NoPermission");
    const bool mayReview = target.State() == EClanMemberState::Pending && MayReviewApplicants(actor);

    if (body.action == ClanActionBody::Accept) {
        Require(mayReview, "NoPermission");
        // The clan may have filled up since the player applied.
        Require(!IsFull(clan), "IsFull");
        Admit(world, clan, *world.players.Find(target.id), EClanMemberType::Normal, actor.id);
        WelcomeSoon(world, target.id);
    } else if (body.action == ClanActionBody::Kick) {
        // Kicking an applicant rejects the application, for which the right to review is enough.
        // Members can be kicked only as MayKick allows.
        Require(mayReview || MayKick(actor, target), "NoPermission");
        RemoveMember(world, target.id, Parting::Kicked, actor.id);
    } else if (body.action == ClanActionBody::Ban) {
        // The right to review applicants isn't enough for a ban.
        Require(MayBan(actor, target), "NoPermission");
        RemoveMember(world, target.id, Parting::Banned, actor.id);
    } else {
        // Any action that isn't known is refused here.
        Require(body.action == ClanActionBody::Change);
        ChangeRole(world, clan, actor, target, body.data.value_or(""));
    }
    return Accepted();
}
REQUEST(ClanAction)

}  // namespace
}  // namespace Korrund
