/*
 * Shows a clan's profile, either from the player's own document or from a single answer of the
 * servers. Both ways lead through OnData, which keeps a copy in clanData_ and calls ShowClan to
 * draw it and to decide which buttons are offered. A profile from the document is watched and
 * drawn again after each change, while one from the servers stays as it was loaded. Data that are
 * missing close the popup. Joining and leaving go to the clan manager, whose answer closes the
 * popup or shows an error.
 */
#include "Tovrenn.Runtime/clans/profile/ClanProfilPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Refusal.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"

namespace Korrund {

ClanProfilPresenter::ClanProfilPresenter(const ScreenContext& context, std::string clanId, Source source,
                                         std::function<void(const std::string&)> onPlayerProfil)
    : PopupObserverPresenter(context),
      clanId_(std::move(clanId)),
      source_(source),
      onPlayerProfil_(std::move(onPlayerProfil)) {}

void ClanProfilPresenter::Setup() {
    // A profile from the servers isn't part of the document, so there is nothing to watch.
    if (source_ != Source::Document) return;
    for (const char* node : {"", "/data", "/data/clan*", "/data/members*"})
        Observe(std::string("/game/player/clan") + node, &ClanProfilPresenter::OnOwnClanChanged);
}

void ClanProfilPresenter::OnViewOpened() {
    view->SetShowLoading(true);
    // Nothing is offered before the data have come, because OnJoin reads clanData_, which OnData
    // fills.
    view->SetOffers({});
    view->SetIsExpanded(source_ != Source::Document);
    view->spectateBtn->Object().SetActive(RemoteConfigManager::GetValue<bool>("feature_spectate_clan"));

    untilClosed += view->joinBtn->onClick.Connect([this] { OnJoin(); });
    untilClosed += view->leaveBtn->onClick.Connect([this] { OnLeave(); });
    untilClosed += view->shareBtn->onClick.Connect([this] { Share(); });
    untilClosed += view->settingsBtn->onClick.Connect([this] { ShowClanSettings(popup_, Context()); });
    // The level is read at the click, so it is the current one after changes in the document. For
    // a profile from the servers -1 is passed instead.
    untilClosed += view->levelInfoBtn->onClick.Connect(
        [this] { ShowClanLevels(popup_, Context(), source_ == Source::Document ? clanData_->clan->level : -1); });
    untilClosed += view->spectateBtn->onClick.Connect([this] {
        Session().playerManager()->SpectateClan(clanId_);
        Stop();
    });
    untilClosed += view->sortingBtn->onClick.Connect([this] {
        // Each click moves on to the sorting after the current one. The choice is kept in
        // sortingType_, so it survives new data.
        sortingType_ = view->Roster().After(sortingType_);
        ShowClan();
    });
    untilClosed += view->onMemberSelected.Connect(
        [this](const std::string& memberId, Vec2 position) { OnMemberSelected(memberId, position); });

    // The document is at hand, so its clan is drawn at once; the servers answer later. Connecting
    // the buttons comes first, as OnData may already close the popup.
    if (source_ == Source::Document)
        OnOwnClanChanged();
    else
        untilClosed += Clans().GetClanProfil(clanId_, [this](const ClanData* data, const std::string& error) {
            // The reason is shown first, then OnData closes the popup because of the null.
            if (!data) FloatingAlert::ShowRefusal(error);
            OnData(data);
        });
}

IClanManager& ClanProfilPresenter::Clans() const {
    return *Session().clanManager();
}

const std::string& ClanProfilPresenter::PlayerId() const {
    return Session().playerDoc().dbid;
}

// Also true for an applicant, whose status names the clan too. Where full membership matters,
// check the state of Player as OnLeave does.
bool ClanProfilPresenter::IsLinked() const {
    return Clans().GetClan() && Clans().GetClan()->id == clanId_;
}

const ClanMemberData* ClanProfilPresenter::Player() const {
    // Reads clanData_ whenever the clan is linked, so call it only after OnData has filled it.
    return IsLinked() ? clanData_->GetMemberData(PlayerId()) : nullptr;
}

// --- contents

// A player who has left the clan or was removed can't see its profile any longer.
void ClanProfilPresenter::OnOwnClanChanged() {
    // A change can be reported while the view isn't open. Nothing is lost by skipping it, since
    // OnViewOpened calls this method itself.
    if (IsPresenting()) OnData(IsLinked() ? OwnClan(Session()) : nullptr);
}

void ClanProfilPresenter::OnData(const ClanData* data) {
    if (!data || !data->clan) return Stop();
    // A copy, since `data` may live only as long as the call, as in GetClanProfil, and since the
    // clan and the player's row are changed below.
    clanData_ = {data->clan, data->members, {}};
    clanData_->clan->isPlayerClan = IsLinked();
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // The player's own row takes picture and country from his own data, so it agrees with the rest
    // of the game even if the clan's record is older.
    for (ClanMemberData& member : clanData_->members) {
        if (!player || member.id != player->playerId) continue;
        member.avatar = player->avatar, member.web3avatar = player->web3avatar, member.country = player->country;
    }
    ShowClan();
}

void ClanProfilPresenter::ShowClan() {
    const ClanProfilData& clan = *clanData_->clan;
    const ClanMemberData* player = Player();
    // A status can exist without a clan; its id is empty then.
    const bool isInAClan = Clans().GetClan() && !Clans().GetClan()->id.empty();
    // Applicants may be left over in a clan that is no longer private. One of them is enough to
    // keep the list reachable for those who may review it.
    const bool takesApplications =
        clan.type == EnumName(EClanType::Private) ||
        std::ranges::count(clanData_->members, EClanMemberState::Pending, &ClanMemberData::State) > 0;
    view->SetShowLoading(false);
    view->SetOffers({.join = !isInAClan && Session().questManager()->IsTrainingCompleted(),
                     .leave = IsLinked(),
                     .settings = player && MayEditClan(*player),
                     .pendings = player && MayReviewApplicants(*player) && takesApplications,
                     .online = IsLinked()});
    view->SetProfile(clan);
    const ClanRoster::Viewer viewer{PlayerId(), IsLinked(), source_ == Source::Document, PluginManager::ServerTime()};
    view->SetRoster(ClanRoster::Of(*clanData_, viewer), sortingType_, clan.GetMaxMembers());
}

// --- buttons

void ClanProfilPresenter::OnJoin() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    if (!player) return;
    const ClanProfilData& clan = *clanData_->clan;
    const ClanStatusData* status = Clans().GetClan();
    // The status is there for a player without a clan as well and gives the time from which he may
    // join again. These checks spare a request that would be refused; the server can still refuse
    // one that passes them.
    if (status && JoinAllowedAt(status->usr) > PluginManager::ServerTime()) return ShowError("JoinCooldown");
    if (clan.members >= clan.maxmembers) return ShowError("IsFull");
    // With 500 required, 500 medals pass and 499 don't. cmp_less compares the true values even if
    // one type is signed and the other unsigned, where a plain < could turn a negative number into
    // a huge one.
    if (std::cmp_less(player->medals, clan.requiredmedals)) return ShowError("InsufficientMedals");
    untilClosed += Clans().JoinClan(*clanData_, CloseOrShowError());
}

void ClanProfilPresenter::OnLeave() {
    const ClanMemberData* player = Player();
    const bool isMember = player && player->State() == EClanMemberState::Valid;  // else he withdraws his application
    // Only valid members count: one member with three applicants is still the last, and he is
    // asked about the end of the clan.
    const bool isLast = isMember && view->Roster().valid.size() <= 1;
    std::string question = Localisation::GetLocaleText("gui", isLast ? "clan_destroy_confirm" : "clan_leave_confirm");
    // The price concerns a member who leaves others behind, so neither the last one nor an
    // applicant reads about it.
    if (isMember && !isLast) question += "\n" + Localisation::GetLocaleText("gui", "clan_leave_price");
    Ask(
        question, [this] { untilClosed += Clans().LeaveClan(CloseOrShowError()); }, isMember ? LossQuestion : "");
}

void ClanProfilPresenter::Share() {
    System::SendMessage(LINK_URL() + "/clan?deep_link_value=clan&id=" + EscapeQueryValue(clanId_),
                        Localisation::GetLocaleText("gui", "share_clanprofil_subject"),
                        Localisation::GetLocaleText("gui", "share_clanprofil_description"), {});
}

void ClanProfilPresenter::Ask(const std::string& question, std::function<void()> yes, const char* scene) {
    // `yes` is moved into the handler, which runs when the question has ended, and only a
    // confirmed question calls it.
    question_.Show(std::make_shared<QueryPresenter>(Views(), question, scene),
                   [yes = std::move(yes)](QueryPresenter& asked) {
                       if (asked.Result) yes();
                   });
}

void ClanProfilPresenter::ShowError(const std::string& errorId) {
    if (!errorId.empty()) message_.Show(std::make_shared<MessagePresenter>(Views(), RefusalText(errorId)));
}

IClanManager::Done ClanProfilPresenter::CloseOrShowError() {
    // Used for joining and leaving alike: an empty error means success and closes the profile, any
    // other keeps it open under the message.
    return [this](const std::string& error) { error.empty() ? Stop() : ShowError(error); };
}

void ShowClanProfile(PopupSlot& slot, const ScreenContext& context, std::string clanId, std::function<void()> closed,
                     std::function<void(const std::string&)> onPlayerProfil) {
    using enum ClanProfilPresenter::Source;
    const ClanData* own = OwnClan(context.Session());
    const ClanMemberData* player = own ? own->GetMemberData(context.Session().playerDoc().dbid) : nullptr;
    // Only a valid member of this very clan gets the watched document; an applicant's view is
    // loaded from the servers. This must be worked out before `clanId` is moved from below.
    const bool isMember = player && own->clan->id == clanId && player->State() == EClanMemberState::Valid;
    slot.Show(std::make_shared<ClanProfilPresenter>(context, std::move(clanId), isMember ? Document : Servers,
                                                    std::move(onPlayerProfil)),
              std::move(closed));
}

void ShowOwnClanProfile(PopupSlot& slot, const ScreenContext& context) {
    // A player without a clan gets no popup at all.
    if (const ClanProfilData* own = OwnClanProfile(context.Session()))
        slot.Show(std::make_shared<ClanProfilPresenter>(context, own->id, ClanProfilPresenter::Source::Document));
}

}  // namespace Korrund
