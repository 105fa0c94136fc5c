#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LevelUpPresenter.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/lobby/MailChain.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferData.h"
#include "Tovrenn.Runtime/tutorial/guide/LobbyFtuePresenter.h"
#include "Tovrenn.Runtime/tutorial/session/NameCarryOver.h"

// The notices that the lobby shows by itself. A step that opens a popup passes walk_.Wait() to it; when the popup has
// closed, the walk starts again from the first step.

namespace Korrund {
namespace {

struct UnsecuredNotice {
    bool hasPresented = false;
};

constexpr double day = 24 * 60 * 60;  // seconds

// Seconds since 1970.
constexpr DeviceText accountAskedTime{"ACCOUNT_ASKED_TIME", "0"}, visitTime{"VISIT_TIME", "0"},
    returnTime{"RETURN_TIME", "0"};

Time TimeIn(const DeviceText& text) {
    return Time::FromSeconds(std::atof(text.Get().c_str()));
}

void SetTimeIn(const DeviceText& text, Time time) {
    text.Set(std::to_string(time.milliseconds / 1000));
}

// Stores when the player was last here, and when he last returned after two weeks away.
void NoteVisit() {
    const Time now = PluginManager::ServerTime(), last = TimeIn(visitTime);
    if (last > Time() && now > last.AddSeconds(14 * day)) SetTimeIn(returnTime, now);
    if (now > last.AddSeconds(day / 24)) SetTimeIn(visitTime, now);
}

// The day of a return brings enough popups: what asks something of the player waits for the next one.
bool IsFirstDayBack() {
    const auto dayOf = [](Time time) { return std::floor(time.Seconds() / day); };
    return dayOf(PluginManager::ServerTime()) == dayOf(TimeIn(returnTime));
}

// Not on the player's first day, when he has little to lose; afterwards once a week.
bool MayAskForAccount(const PlayerDoc& player) {
    const Time made{static_cast<std::int64_t>(player.created)};
    return !IsFirstDayBack() &&
           PluginManager::ServerTime() >= std::max(made.AddSeconds(day), TimeIn(accountAskedTime).AddSeconds(7 * day));
}

}  // namespace

// A page that is just coming is shown first; it refreshes on its arrival.
void LobbyPresenter::Refresh() {
    bool isFree = !walk_.IsWaiting();
    if (HasFocus() && !view->scrollpages->IsLerping() && isFree) isFree = Walk();
    if (ftuePresenter_) ftuePresenter_->isAllowToUpdate = isFree;  // also not while a finger delays the walk
}

bool LobbyPresenter::Walk() {
    battlePresenter_->isAllowToRefresh = false;  // until the walk reaches the page's step
    NoteVisit();
    return walk_.Walk({
        [this] { UpdateNotifications(); },
        [this] { ShowLevelUp(); },
        [this] { CheckCommuntiy(); },
        [this] { CheckPlayerName(); },
        [this] { CheckMails(); },
        [this] { CheckUnhandledAdRewards(); },
        [this] { CheckBattlepassResult(); },
        [this] { CheckNewBattlepass(); },
        [this] {
            if (!IsFirstDayBack()) AnnounceBattlepass();
        },
        [this] {
            if (ShouldTopBarBeVisible()) topBar_->UpdateTopBar();
        },
        [this] { CheckAccountSecured(); },
        [this] { RefreshBattlePresenter(); },
        [this] { SetupBackground(); },
        [this] { CheckNewSpecialOffer(); },
        [this] { CheckNewEvents(); },
        [this] { CheckNewSupplyDrop(); },
        [this] { AcceptFriendsInvites(); },
        [this] { ShowClanProfil(); },
        [this] { ShowOtherPlayerProfil(); },
        [this] { ShowDeck(); },
        [this] { ShowPromoCode(); },
        [this] { CheckUserVersion(); },
        [this] { CheckDailyReward(); },
        [this] { ShowSeasonEnd(); },
    });
}

bool LobbyPresenter::HasFocus() const {
    return IsPresenting() && view && Views().ActiveView() == view.Get() && view->Interactable() && !isRequestingMatch_;
}

void LobbyPresenter::ShowLevelUp() {
    if (!std::exchange(shouldDisplayLevelUp_, false) || topBar_->IsMaxLevel()) return;
    const MetaPlayerData* live = Session().playerManager()->GetPlayerData();
    if (!live) return;
    const MetaPlayerData player = *live;
    AnalyticsManager::LogEvent("level_up", "level", player.level);
    duePopup_.Show(std::make_shared<LevelUpPresenter>(Context(), player), [this, resume = walk_.Wait()] {
        topBar_->UpdateLevel();
        resume();
    });
    topBar_->UpdateLevelData(player);
}

void LobbyPresenter::CheckPlayerName() {
    if (!Session().playerManager()->GetPlayerName().empty()) return;
    if (NameCarryOver& carried = KeptForTheRun<NameCarryOver>(); carried.IsUnderWay()) {
        carried.onAnswered = walk_.Wait();
        return;
    }
    ShowProfileEdit(duePopup_, Context(), [resume = walk_.Wait()](const auto&) { resume(); });
}

void LobbyPresenter::CheckMails() {
    if (mails_->HasMail()) mails_->Present(walk_.Wait());
}

// If the player closes the popup without claiming, it comes again. After a refusal by the servers it doesn't, because
// the lobby would be blocked.
void LobbyPresenter::CheckDailyReward() {
    if (wasDailyBonusRefused_ || !Session().questManager()->IsDailyBonusAvailable()) return;
    ShowDailyBonus(duePopup_, Context(), [this, resume = walk_.Wait()](bool wasRefused) {
        wasDailyBonusRefused_ = wasRefused;
        resume();
    });
}

// The popup only closes after the claim. If the season is still over then, the servers have refused the claim.
void LobbyPresenter::ShowSeasonEnd() {
    if (wasSeasonRefused_ || !Session().playerManager()->IsSeasonOver()) return;
    Korrund::ShowSeasonEnd(duePopup_, Context(), [this, resume = walk_.Wait()] {
        wasSeasonRefused_ = Session().playerManager()->IsSeasonOver();
        resume();
    });
}

void LobbyPresenter::CheckAccountSecured() {
    SecureAccountSettings mode = SecureAccountSettings::None;
    ParseEnum(RemoteConfigManager::GetValue<std::string>("immutable_connect_popup"), mode);
    bool& hasPresented = KeptForTheRun<UnsecuredNotice>().hasPresented;
    IWeb3Manager& wallet = *Session().web3Manager();
    const bool isWanted =
        RemoteConfigManager::GetValue<bool>("immutable_passport_button")
            ? wallet.IsInit() && !wallet.IsPassportConnected() &&
                  (mode == SecureAccountSettings::Mandatory || !wallet.IsWeb3PopupShow())
            : AccountManager::IsAccountUnsecured() && !hasPresented &&
                  (mode == SecureAccountSettings::Mandatory || MayAskForAccount(Session().playerDoc()));
    if (mode == SecureAccountSettings::None || !Session().questManager()->IsTrainingCompleted() || !isWanted) return;
    hasPresented = true;
    SetTimeIn(accountAskedTime, PluginManager::ServerTime());
    wallet.SetIsWeb3PopupShow(true);
    ShowSecureAccount(duePopup_, Context(), mode, walk_.Wait());
}

// Each offer is announced once on a device; the wallet's offer once a day, after the others.
void LobbyPresenter::CheckNewSpecialOffer() {
    if (!Session().questManager()->AllFtueAchievementsCompleted()) return;
    PlayerPrefsManager& preferences = *Session().prefsManager();
    std::vector<SpecialOffer> offers = Session().shopManager()->GetSpecialOffers();
    const auto ofWallet = std::ranges::find(offers, WalletOfferId, &SpecialOffer::entity);
    std::optional<SpecialOffer> offer = ofWallet == offers.end() ? std::nullopt : std::optional(*ofWallet);
    std::erase_if(offers, [](const SpecialOffer& other) { return other.entity == WalletOfferId; });
    if (const auto other = GetNewestOffer(std::move(offers), preferences.LastNewSpecialOfferTime(),
                                          preferences.LastNewSpecialOffer())) {
        offer = other;
        preferences.SetLastNewSpecialOffer(offer->guid);
        preferences.SetLastNewSpecialOfferTime(StartOf(*offer));
    } else {
        const Time now = PluginManager::ServerTime();
        if (!offer || IsFirstDayBack() || now < preferences.LastWalletOfferTime().AddSeconds(day)) return;
        preferences.SetLastWalletOfferTime(now);
    }
    preferences.Save();
    ShowSpecialOffer(duePopup_, Context(), offer->guid, walk_.Wait());
}

void LobbyPresenter::ShowDeck() {
    IPlayerManager& player = *Session().playerManager();
    if (!player.HasDeckToShow()) return;
    const std::string deck = player.GetDeckToShow();
    player.ClearDeckToShow();
    ShowSharedDeck(duePopup_, Context(), deck, walk_.Wait());
}

void LobbyPresenter::ShowPromoCode() {
    IPlayerManager& player = *Session().playerManager();
    if (!player.HasPromoCodeToShow()) return;
    std::string code = player.GetPromoCodeToShow();
    player.ClearPromoCodeToShow();
    Korrund::ShowPromoCode(duePopup_, Context(), std::move(code), walk_.Wait());
}

// Lets the battle page show its changes. The walk goes on when the page has finished.
void LobbyPresenter::RefreshBattlePresenter() {
    if (view->scrollpages->SelectedScreen() == BattlePage) battlePresenter_->ForceRefresh(walk_.Wait());
}

// Players of version 1 get the notice about experience boosters after the training.
void LobbyPresenter::CheckUserVersion() {
    IPlayerManager& player = *Session().playerManager();
    const int version = player.GetUserVersion();
    if (version > 1) return;
    IQuestManager& quests = *Session().questManager();
    if (version != 1 || !quests.IsTrainingCompleted()) {
        player.SetUserVersion(2);
        return;
    }
    if (!quests.IsAchievementCompleted("FtueHeroMastery")) return;
    ShowXpBoostNotice(duePopup_, Context(), [this, resume = walk_.Wait()] {
        Session().playerManager()->SetUserVersion(2);
        resume();
    });
}

}  // namespace Korrund
