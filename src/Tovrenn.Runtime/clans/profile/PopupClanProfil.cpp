/*
 * Shows a clan's header and its two lists from the data that the setters are given. SetRoster
 * stores and sorts the roster and then tells the lists their lengths; the lists fetch their rows
 * through FillRow, which reads the stored roster by position. Taps on rows leave the view through
 * onMemberSelected, while the expand button and the applicants' tab are handled here.
 */
#include "Tovrenn.Runtime/clans/profile/PopupClanProfil.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Canvas.h"
#include "Engine/Layout/LayoutElement.h"
#include "Tovrenn.Runtime/clans/profile/ClanMemberWidget.h"
#include "Tovrenn.Runtime/ui/clans/SampleClan.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

namespace {

// Hiding the details gives the list 872 - 440 = 432 more.
constexpr float membersWithDetails = 440, membersAlone = 872;  // maximum height of the member list

}  // namespace

void PopupClanProfil::OnCreated() {
    // Both lists share FillRow; the last argument tells it which half of the roster the rank
    // belongs to.
    memberList->initializeDelegate = [this](auto& widget, int rank) { FillRow(widget, rank, true); };
    pendingList->initializeDelegate = [this](auto& widget, int rank) { FillRow(widget, rank, false); };
    // The new state is the opposite of what the details show now, so there is no separate flag to
    // keep in step.
    controls_ += expandBtn->onClick.Connect([this] { SetIsExpanded(!details->IsActiveSelf()); });
    controls_ +=
        pendingBtn->onValueChanged.Connect([this](bool on) { tabSelector->SetState(on ? "pending" : "clan"); });
}

void PopupClanProfil::SetShowLoading(bool isLoading) {
    loading->SetActive(isLoading);
    content->SetActive(!isLoading);
}

void PopupClanProfil::SetIsExpanded(bool isExpanded) {
    details->SetActive(isExpanded);
    auto* members = tabSelector->Object().Get<LayoutElement>();
    members->max.y = isExpanded ? membersWithDetails : membersAlone;
    // The layout element is refreshed after its new maximum is set, so that the list takes its new
    // height.
    members->Refresh();
    expandArrow->Place().SetLocalRotation(Rotation::FromAngles({0, 0, isExpanded ? 0.0f : 180.0f}));
}

void PopupClanProfil::SetOffers(const Offers& offers) {
    joinBtn->Object().SetActive(offers.join);
    leaveBtn->Object().SetActive(offers.leave);
    // The button becomes transparent instead of inactive, so that its neighbours keep their places.
    auto* settings = settingsBtn->Object().Get<CanvasGroup>();
    settings->alpha = offers.settings ? 1 : 0;
    // Transparency alone would leave an invisible button that still takes taps, so input is
    // switched off with it.
    settings->interactable = settings->blocksRaycasts = offers.settings;
    onlineGroup->SetActive(offers.online);
    // Without the tabs the player couldn't leave the list of applicants, so the members' tab is
    // turned on before they disappear.
    if (!offers.pendings) clanBtn->SetOn(true);
    tabs->SetActive(offers.pendings);
}

void PopupClanProfil::SetProfile(const ClanProfilData& clan) {
    const bool isPublic = clan.type == EnumName(EClanType::Public);
    joinLabel->SetText(Localisation::GetLocaleText("gui", isPublic ? "clan_profil_join" : "clan_profil_apply"));
    clanSymbol->SetBadge(clan);
    clanName->SetPlainText(clan.Name());
    clanDescription->SetPlainText(clan.Description());
    clanDescription->Object().SetActive(!clan.description.empty());
    // Levels count from 0 in the data and from 1 on the screen: level 4 is shown as 5.
    clanLevel->SetText(Format("{0:N0}", clan.level + 1));
    medalsRequired->SetText(Format("{0:N0}", clan.requiredmedals));
    clanType->SetId("enum", "EClanType_" + clan.type);
    region->SetId("enum", "Country_" + clan.country);
    // The experience is a running total that isn't reset at a new level. The bar therefore gets
    // the level's lower bound as its offset and the upper one as its limit.
    const auto [min, max] = StaticDataManager::GetXpRangeForClanLevel(clan.level);
    xpBar->SetLimit(max);
    xpBar->SetOffset(min);
    xpBar->ShowValue(clan.xp);
}

void PopupClanProfil::SetRoster(ClanRoster roster, ESortingType order, int maxMembers) {
    // The roster and the order must be stored before the lists are updated, because FillRow reads
    // both. The counts are taken from roster_ as well, since the parameter has been moved from.
    roster_ = std::move(roster);
    roster_.Sort(order_ = order);
    const int valid = static_cast<int>(roster_.valid.size()), pending = static_cast<int>(roster_.pending.size());
    sortingSelector->SetState(std::string(EnumName(order)));
    totalMedals->SetText(Format("{0:N0}", roster_.medals));
    // Applicants don't count: 23 valid members and 4 pending ones of at most 50 give "23/50".
    memberCount->SetText(Format("{0}/{1}", valid, maxMembers));
    onlineCount->SetText(Format("{0}/{1}", std::ranges::count(roster_.valid, true, &ClanMemberData::online), valid));
    pendingBadge->SetNumber(pending);
    noApplicants->SetActive(pending == 0);
    memberList->UpdateEntries(valid);
    pendingList->UpdateEntries(pending);
}

void PopupClanProfil::FillRow(SimplePoolableObject& widget, int rank, bool isValid) {
    const std::vector<ClanMemberData>& members = isValid ? roster_.valid : roster_.pending;
    // A rank outside the current list leaves the widget as it is.
    if (rank < 0 || rank >= std::ssize(members)) return;
    const ClanMemberData& member = members[static_cast<std::size_t>(rank)];
    auto& row = static_cast<ClanMemberWidget&>(widget);
    // The rank counts from 0 and is shown from 1. The flag for the order by activity stays off for
    // applicants, whom Sort doesn't order.
    row.SetData(member, rank + 1, isValid && order_ == ESortingType::activity);
    // The id is copied because roster_ may be replaced before the tap. Assigning the handler also
    // replaces the one that a reused row had for its former member.
    row.onClick = [this, &row, id = member.id] {
        onMemberSelected(id, Utilities::GetScreenPosition(row.memberName->Object()));
    };
}

FAKE_PRESENTER(PopupClanProfil, [](PopupClanProfil& view) {
    ClanRoster roster;
    for (const char* name : {"Osric", "Mira", "Tamsin", "Bram"}) {
        ClanMemberData member;
        member.name = name, member.state = "Valid", member.type = "Normal", member.country = "XS";
        // The size grows with each turn, which gives 3400, 3050, 2700 and 2350 medals.
        member.medals = 3400 - 350 * static_cast<int>(roster.valid.size()), member.skulls = 12;
        member.showStatus = member.showSkulls = true;
        member.isPlayer = member.isCreator = member.online = member.name == "Mira";
        roster.valid.push_back(member);
    }
    ClanProfilData clan = SampleClan();
    clan.xp = StaticDataManager::GetXpRangeForClanLevel(clan.level).min + 40;
    view.SetShowLoading(false);
    view.SetOffers({.leave = true, .settings = true, .pendings = true, .online = true});
    view.SetProfile(clan);
    view.SetRoster(roster, ESortingType::medals, clan.maxmembers);
})

}  // namespace Korrund
