// The player's actions on a member or an applicant, from the menu beside the row.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Runtime/clans/profile/ClanProfilPresenter.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Format.h"
#include "base/Text.h"

namespace Korrund {

// Builds the entries in the order in which they appear. Profile is there for anyone, Spectate
// during a match, and the rest needs an actor with the rights for it. The word of the chosen entry
// comes back to OnMemberAction, so a new entry needs a branch there.
RowMenu MemberMenu(const ClanMemberData* actor, const ClanMemberData& target) {
    const auto destroying = [](RowMenuEntry entry) { return entry.destroys = true, entry; };
    RowMenu menu{{RowMenuEntry::Profile()}};
    if (target.IsInMatch()) menu.entries.push_back(RowMenuEntry::Spectate());
    if (!actor) return menu;

    if (target.State() == EClanMemberState::Pending && MayReviewApplicants(*actor)) {
        menu.entries.push_back(RowMenuEntry::Of("accept", "tick", "clan_member_accept"));
        menu.entries.push_back(destroying(RowMenuEntry::Of("refuse", "x", "clan_member_refuse")));
    }
    const auto offer = [&menu](const std::vector<EClanMemberType>& roles, const char* sign) {
        // The role's enum name serves as the entry's word, and OnMemberAction parses it back into
        // the role.
        for (const EClanMemberType role : roles)
            menu.folded.push_back({std::string(EnumName(role)), sign, Localisation::GetLocaleEnum(role)});
    };
    const RankChoices ranks = RanksToGive(*actor, target);
    offer(ranks.promote, "upgrade");
    offer(ranks.demote, "fall-down");
    if (MayKick(*actor, target))
        menu.folded.push_back(destroying(RowMenuEntry::Of("kick", "exit-door", "clan_member_kick")));
    if (MayBan(*actor, target)) menu.folded.push_back(destroying(RowMenuEntry::Of("ban", "cancel", "clan_member_ban")));
    return menu;
}

void ClanProfilPresenter::OnMemberSelected(const std::string& memberId, Vec2 position) {
    const ClanMemberData* member = clanData_->GetMemberData(memberId);
    if (!member) return;
    const bool hasPrivilege = Player() && MayReviewApplicants(*Player());
    // A menu would offer nothing but the profile here, or the row is the player's own, so the
    // profile opens directly. Someone without the right to review applicants gets the menu just
    // for members in a match.
    if (memberId == PlayerId() || (!hasPrivilege && !member->IsInMatch())) return OnShowMember(memberId);
    RowMenu menu = MemberMenu(Player(), *member);
    menu.position = position;
    ShowRowMenu(memberMenu_, Context(), std::move(menu),
                [this, memberId](const std::string& word) { OnMemberAction(memberId, word); });
}

// The result of a request arrives through the document.
void ClanProfilPresenter::OnMemberAction(const std::string& id, const std::string& word) {
    if (word == "profile") return OnShowMember(id);
    // The member is looked up again by id, because the data may have changed while the menu was
    // open. The profile needs no more than the id and is therefore handled before.
    const ClanMemberData* member = clanData_->GetMemberData(id);
    if (!member) return;
    const auto showError = [this](const std::string& error) { ShowError(error); };
    if (word == "ban") {
        // The answer comes later, so the callback keeps a copy of the id and not the pointer to
        // the member, which lives in clanData_.
        AskAbout(
            *member, "clan_ban_confirm", [this, id, showError] { untilClosed += Clans().BanMember(id, showError); },
            LossQuestion);
    } else if (word == "kick" || word == "refuse") {
        // Refusing an applicant is the same request as a kick, and asks the same question.
        AskAbout(
            *member, "clan_kick_confirm", [this, id, showError] { untilClosed += Clans().KickMember(id, showError); },
            LossQuestion);
    } else if (word == "accept") {
        // A full clan, such as 50 of 50, is reported here without a request.
        if (clanData_->clan->members >= clanData_->clan->maxmembers) return ShowError("IsFull");
        untilClosed += Clans().AcceptMember(id, showError);
    } else if (word == "spectate" && member->IsInMatch()) {
        Session().playerManager()->SpectateMatch(member->match.instance, member->match.srvguid);
        Stop();
    } else if (EClanMemberType role{}; ParseEnum(word, role)) {
        ChangeMember(*member, role);
    }
}

// Only a promotion has to be confirmed.
void ClanProfilPresenter::ChangeMember(const ClanMemberData& member, EClanMemberType role) {
    // Holds the id and the role by value, since it may run after the question, when the reference
    // to the member may no longer be valid.
    const auto change = [this, id = member.id, role] {
        untilClosed += Clans().ChangeMember(id, role, [this](const std::string& error) { ShowError(error); });
    };
    // A smaller enum value is a higher rank, so an equal or greater one is no promotion and is
    // sent at once.
    if (role >= member.Type()) return change();
    AskAbout(member, "clan_promote_" + LowerCase(EnumName(role)), change);
}

void ClanProfilPresenter::AskAbout(const ClanMemberData& member, const std::string& textId, std::function<void()> yes,
                                   const char* scene) {
    // The name is chosen by a player; escaping keeps tags in it from being read as markup in the
    // question.
    Ask(Format(Localisation::GetLocaleText("gui", textId), EscapeMarkup(member.Name())), std::move(yes), scene);
}

void ClanProfilPresenter::OnShowMember(const std::string& playerId) {
    if (playerId.empty()) return;
    // Without a callback, the profile opens in the slot popup_ and this presenter keeps running.
    if (!onPlayerProfil_) return ShowPlayerProfile(popup_, Context(), playerId, ProfileFrom::ClanProfile);
    const auto show = onPlayerProfil_;  // a copy: closing may destroy this presenter
    Stop();
    show(playerId);
}

}  // namespace Korrund
