/*
 * Shows the player's clan from the data observed under /game/player/clan, and reacts to his level
 * and the language. A change either rebuilds the whole tab in UpdateClan or, if the tab is visible
 * and up to date, refreshes just the header and chest or the members. While the tab is hidden,
 * changes only set dirty_, and Enter catches up. UpdateClan also stores playerState_, which the
 * smaller updates depend on, so it has to run before them. The panel's signals lead to popups and
 * requests.
 */
#include "Tovrenn.Runtime/community/clan/ClanTab.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"

namespace Korrund {

ClanTab::ClanTab(PresenterBase& page, const ScreenContext& context, CommunityView& view)
    : page_(page), context_(context), view_(&view) {
    IPlayerManager& players = *context.Session().playerManager();
    if (const MetaPlayerData* player = players.GetPlayerData()) {
        playerId_ = player->playerId;
        currentPlayerLevel_ = player->level;
    }
    for (const char* node : {"", "/data", "/state", "/usr*"})
        subscriptions_ += JsonDoc::Observe(std::string("/game/player/clan") + node, this, &ClanTab::Invalidate);
    // These two have handlers of their own because a change of the profile or the members can
    // often be shown without a rebuild.
    subscriptions_ += JsonDoc::Observe("/game/player/clan/data/clan*", this, &ClanTab::OnClanProfilChanged);
    subscriptions_ += JsonDoc::Observe("/game/player/clan/data/members*", this, &ClanTab::OnMembersChanged);
    subscriptions_ += players.ListenPlayerChanges([this] { OnPlayerChanges(); });
    subscriptions_ += Localisation::ListenLanguageChange([this] { Invalidate(); });
    ConnectView();
}

void ClanTab::ConnectView() {
    ClanPanel& panel = *view_->clanPanel;
    subscriptions_ += panel.onCreateClan.Connect([this] { ShowClanCreation(popup_, context_); });
    subscriptions_ += panel.onJoinClan.Connect([this] { ShowClanSearch(popup_, context_); });
    // Withdrawing an application uses the same request as leaving a clan. The answer is ignored,
    // since the tab follows the observed clan data.
    subscriptions_ += panel.onCancelJoin.Connect([this] { leaving_ = Clans().LeaveClan([](const std::string&) {}); });
    subscriptions_ += panel.onShowClanProfil.Connect([this] { ShowClanProfil(); });
    subscriptions_ += panel.chest->onClanChest.Connect([this] { ShowClanRewardInfo(popup_, context_); });
    subscriptions_ += panel.chest->onRefreshChest.Connect([this] { UpdateClanProfil(); });
    subscriptions_ += panel.chest->onNotEligeable.Connect([this](Vec2 position) { ExplainChest(position); });
    subscriptions_ += view_->onCancelDuel.Connect([this] { CancelDuel(); });
    subscriptions_ += view_->onPageFullScreen.Connect([this] { CheckLevelUp(); });
}

// The callbacks capture this tab and use its view, so they have to end with the page.
void ClanTab::Disconnect() {
    subscriptions_.End();
    leaving_ = {};
}

IClanManager& ClanTab::Clans() const {
    return *context_.Session().clanManager();
}

// Looked up at each call, so that the result follows the latest data. Don't keep the pointer
// across updates.
const ClanData* ClanTab::Clan() const {
    return JoinedClan(Clans().GetClan());
}

// A result other than null implies that Clan() isn't null either. Callers rely on this when they
// test only the player and then dereference Clan().
const ClanMemberData* ClanTab::Player() const {
    return Clan() ? Clan()->GetMemberData(playerId_) : nullptr;
}

// --- rebuilding

void ClanTab::Enter() {
    // Must be set before the update, because CheckLevelUp shows a new level only on a visible tab.
    isOnScreen_ = true;
    dirty_ ? UpdateClan() : UpdateClanProfil();  // the chest changes over time even without new data
}

void ClanTab::Invalidate() {
    // Set even when the rebuild follows at once: UpdateClan itself decides whether the tab is
    // still dirty afterwards.
    dirty_ = true;
    if (isOnScreen_) UpdateClan();
}

void ClanTab::OnClanProfilChanged() {
    // A tab that is already dirty needs the full rebuild, as a new header alone would leave its
    // other parts outdated.
    isOnScreen_ && !dirty_ ? UpdateClanProfil() : Invalidate();
}

void ClanTab::OnMembersChanged() {
    const ClanMemberData* player = Player();
    // When the player's own state changes, for example from Pending to Valid, the panel's status,
    // the chest and the chat change too, which only a rebuild covers.
    isOnScreen_ && !dirty_ && player && player->State() == playerState_ ? UpdateMembers() : Invalidate();
}

void ClanTab::OnPlayerChanges() {
    const MetaPlayerData* player = context_.Session().playerManager()->GetPlayerData();
    // Stores the new level and compares the old one with it, so other changes of the player cause
    // no rebuild. The level matters for the admission to found a clan.
    if (player && std::exchange(currentPlayerLevel_, player->level) != player->level) Invalidate();
}

// --- contents

void ClanTab::UpdateClan() {
    ClanPanel& panel = *view_->clanPanel;
    const ClanMemberData* player = Player();
    // Set before the updates below, which test it to decide whether chest and totals are shown.
    playerState_ = player ? player->State() : EClanMemberState::None;
    dirty_ = Clan() && !player;  // the player's record is still missing: try again at the next entry
    if (player) {
        panel.SetClanStatus(playerState_ == EClanMemberState::Pending ? EClanStatus::WaitingApproval
                                                                      : EClanStatus::InClan);
        UpdateClanProfil();
        UpdateMembers();
    } else if (Clan()) {
        panel.SetClanStatus(EClanStatus::WaitingData);
        LOG_ERROR("Player not in the attributed clan ?");
    } else {
        ShowNotJoined(Clans().GetClan());
    }
    // Sent last, when the panel already has its new state. An applicant gets false, as he may not
    // read the chat yet.
    onChatDue(playerState_ == EClanMemberState::Valid);
}

void ClanTab::ShowNotJoined(const ClanStatusData* status) {
    ClanPanel& panel = *view_->clanPanel;
    panel.chest->Show({});
    tooltip_.Dispose();  // about the chest of a clan that he is no longer in
    // CancelDuel does nothing unless the page is presenting, so the flag is cleared separately
    // below.
    if (view_->IsRequestingClanDuel()) CancelDuel();
    view_->SetIsRequestingClanDuel(false);
    // There is no joined clan at this point. Until the state is Linked, the panel waits for data
    // instead of offering to found or join a clan.
    if (!status || status->state != EnumName(EClanLinkState::Linked))
        return panel.SetClanStatus(EClanStatus::WaitingData);
    if (!context_.Session().questManager()->IsTrainingCompleted()) return panel.SetClanStatus(EClanStatus::Ftue);

    const GInitialTransaction& rules = *StaticDataManager::GetInitialTransaction();
    const MetaPlayerData* player = context_.Session().playerManager()->GetPlayerData();
    // A limit below 1 turns the rule off; without that test, a limit of 0 would block players who
    // have no bans. With a limit of 3, the third ban blocks.
    const bool isBannedTooOften = rules.clanMaxBans >= 1 && std::ssize(status->usr.clanbans) >= rules.clanMaxBans;
    ClanAdmission admission{.isViolent = (player && player->isViolent) || isBannedTooOften,
                            .levelToCreate = {},
                            .createAt = CreateAllowedAt(status->usr),
                            .joinAt = JoinAllowedAt(status->usr)};
    // Levels are stored from 0 and shown from 1. With a lock level of 4, a player at stored level
    // 3 is told to reach level 5, and one at stored level 4 may found a clan. cmp_less keeps the
    // comparison correct if the two types differ in sign.
    if (std::cmp_less(currentPlayerLevel_, rules.clanLockPlayerLevel))
        admission.levelToCreate = rules.clanLockPlayerLevel + 1;
    panel.SetClanStatus(EClanStatus::NoClan);
    panel.SetAdmission(admission);
}

void ClanTab::UpdateClanProfil() {
    const ClanMemberData* player = Player();
    if (!player || !Clan()->clan) return;
    const ClanProfilData& clan = *Clan()->clan;
    view_->clanPanel->SetProfile(clan);
    std::optional<ClanChestState> chest;
    // ChestStateOf requires a supply. Applicants see the clan's header, but the empty value hides
    // the chest from them.
    if (playerState_ == EClanMemberState::Valid && clan.supply)
        chest = ChestStateOf(clan, *player, PluginManager::ServerTime());
    view_->clanPanel->chest->Show(chest);
    CheckLevelUp();
}

void ClanTab::UpdateMembers() {
    const MetaPlayerData* own = context_.Session().playerManager()->GetPlayerData();
    // The player's own data is needed for his medals, which replace those in his member record.
    if (!own || playerState_ != EClanMemberState::Valid) return;
    const ClanMemberData& player = *Player();
    const ClanTotals totals = TotalsOf(*Clan(), player, static_cast<int>(own->medals));
    const MatchRequestData& asked = player.matchrequest;
    view_->SetIsRequestingClanDuel(!asked.token.empty());
    if (const ClanMessage* request = asked.token.empty() ? nullptr : Clans().GetMatchRequest(asked.token)) {
        // Only a request for a team can be full. For another kind of request the cast gives null,
        // and the view isn't told to wait for an opponent.
        const auto* coop = dynamic_cast<const ClanCoopRequest*>(request->encodedMessage.get());
        view_->SetIsWaitingOpponant(coop && coop->IsFull());
    }
    // The player himself counts among those online. A 2vs2 duel needs 4, so with 3 online one is
    // missing; other duels need 2. Without a request nothing is needed, and the test below can't
    // hold.
    const int needed = asked.token.empty() ? 0 : asked.type == EnumName(EMatchType::ClanDuel2vs2) ? 4 : 2;
    if (totals.online < needed) view_->SetMissingMembers(needed - totals.online);
    view_->clanPanel->SetMembers(totals);
}

// Shows the clan's new level only while the page is fully visible. For a clan that is new on this device, the level is
// only stored.
void ClanTab::CheckLevelUp() {
    if (playerState_ != EClanMemberState::Valid || !Clan() || !Clan()->clan) return;
    const ClanProfilData& clan = *Clan()->clan;
    PlayerPrefsManager& seen = *context_.Session().prefsManager();
    if (seen.LastClanId() != clan.id) {
        seen.SetLastClanId(clan.id);
        seen.SetLastClanLevel(clan.level);
    } else if (seen.LastClanLevel() < clan.level && isOnScreen_ && view_->isFullScreen && page_.IsPresenting()) {
        // Stored before the popup opens, so that a further call doesn't show the same level again.
        // If the page isn't ready, nothing is stored and a later call shows it. A rise from 3 to 5
        // gives one popup, for level 5.
        seen.SetLastClanLevel(clan.level);
        ShowClanLevelUp(levelUpPopup_, context_, clan.level);
    }
}

// --- actions of the player

void ClanTab::ShowClanProfil() {
    if (page_.IsPresenting()) ShowOwnClanProfile(popup_, context_);
}

void ClanTab::CancelDuel() {
    // The request is sent only while the page is presenting, and the flag is cleared only if it
    // succeeds.
    if (page_.IsPresenting() && MatchManager::RequestQuitMatch()) view_->SetIsRequestingClanDuel(false);
}

void ClanTab::ExplainChest(Vec2 position) {
    const ClanMemberData* player = Player();
    if (!player || !Clan()->clan || !Clan()->clan->supply) return;
    const std::optional<ClanChestHint> hint = ChestHintFor(*Clan()->clan, *player, PluginManager::ServerTime());
    // He may have become eligible since the button was drawn, as the reason is worked out at the
    // time of the click.
    if (!hint) return;
    const TooltipData tooltip{.locTable = "gui",
                              .locId = hint->textId,
                              .locArgs = hint->args,
                              .position = position,
                              .offset = {0, -40},
                              .orientation = TooltipOrientation::bottom};
    tooltip_.Show(std::make_shared<TooltipPresenter>(context_.Views(), tooltip));
}

}  // namespace Korrund
