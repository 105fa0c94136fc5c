/*
 * Builds the lobby's pages, connects them to the window and decides which one is in front. The
 * constructor creates the presenters, Setup() connects the player document, pages and top bar, and
 * OnViewOpened() presents everything and adds the subscriptions that end with the window. Many of
 * these events lead to Refresh(), which runs the walk of notices when the lobby has focus. While
 * isRequestingMatch_ is set, the walk can't run, the page is locked, the top bar is hidden and
 * quitting means withdrawing the request.
 */
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Engine/Platform.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/collection/deck/BattleDeckPresenter.h"
#include "Tovrenn.Runtime/community/CommunityPresenter.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.Runtime/lobby/MailChain.h"
#include "Tovrenn.Runtime/lobby/bars/MiscMenuPresenter.h"
#include "Tovrenn.Runtime/lobby/bars/NewsCheck.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/progression/quests/QuestProgressPresenter.h"
#include "Tovrenn.Runtime/seasons/events/EventsPresenter.h"
#include "Tovrenn.Runtime/seasons/rankings/TournamentsPresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/page/ShopPresenter.h"
#include "Tovrenn.Runtime/tutorial/guide/LobbyFtuePresenter.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"
#include "Tovrenn.Runtime/ui/popups/NetworkInfoPresenter.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr std::uint64_t latencyWorthShowing = 200;  // milliseconds from which the latency is shown
constexpr std::size_t emoteDeckSize = 8;

}  // namespace

LobbyPresenter::LobbyPresenter(const ScreenContext& context) : ObserverPresenter(context) {
    // OnViewOpened() presents the standing presenters in the order in which they are added here.
    shopPresenter_ = AddStanding<ShopPresenter>(context);
    deckPresenter_ = AddStanding<BattleDeckPresenter>(context);
    battlePresenter_ = AddStanding<BattlePresenter>(context);
    communityPresenter_ = AddStanding<CommunityPresenter>(context);
    tournamentsPresenter_ = AddStanding<TournamentsPresenter>(context);
    battlePresenter_->onGoToFriend = [this] { GoToFriends(); };
    AddStanding<QuestProgressPresenter>(context, [this] { return IsOnFriendsTab(); });
    eventsPresenter_ = AddStanding<EventsPresenter>(context);
    AddStanding<NetworkInfoPresenter>(Views(), latencyWorthShowing);
    if (!Session().questManager()->AllFtueAchievementsCompleted())
        ftuePresenter_ = AddStanding<LobbyFtuePresenter>(context, LobbyFtuePresenter::OnlineStep);
    // The menu is loaded with the lobby but isn't a standing presenter: it opens only through
    // PresentBelow(), when its button in the top bar is pressed.
    menuPresenter_ = std::make_shared<MiscMenuPresenter>(context);
    AddDependantOperation(menuPresenter_);
}

void LobbyPresenter::Setup() {
    ObserveDocument();
    UpdateBattlepass();
    SetupBackground();
    SetupEvents();
    SetupPages();
    SetupTopBar();
    SetupCommunity();
    mails_ = std::make_shared<MailChain>(Context(), duePopup_);
    // The chain shares duePopup_ with the steps of the walk, and asks the same HasFocus() that
    // Refresh() does. So it isn't free while another view is active or a match is awaited.
    mails_->isLobbyFree = [this] { return HasFocus(); };
    mails_->showProfile = [this](std::function<void()> closed) {
        view->SetPage(BattlePage);
        ShowPlayerProfil(duePopup_, ProfileFrom::NewItem, std::move(closed));
    };
    // Connected after SetupTopBar(), because UpdateTopBarVisibility() uses topBar_ without
    // checking that it exists.
    untilDisposed += view->onPageSelected.Connect([this](IPage&) {
        UpdateTopBarVisibility();
        view->SetBackgroundRendering(view->scrollpages->SelectedScreen() == BattlePage);
    });
    untilDisposed += Localisation::ListenLanguageChange([this] {  // number formats differ by language
        for (auto* counter : view->Object().GetAllInChildren<Collector>()) counter->RefreshText();
    });
    untilDisposed += shopPresenter_->onShopOfferVisited.Connect([this] { MarkNotificationsDirty(); });
    untilDisposed += view->onQuit.Connect([this] { OnQuit(); });
    untilDisposed += view->onBackWhileLocked.Connect([this] { WithdrawRequest(); });
    if (Session().questManager()->IsTrainingCompleted())
        newsFeedOperation_ = CheckNewsFeed([this](bool hasNews) { view->topBar->SetHasNews(hasNews); });
    UpdateFreeChest();
    if (!Session().questManager()->IsAchievementCompleted("FtueComplete")) view->EnableBattleButton(false);
}

void LobbyPresenter::ObserveDocument() {
    Observe("/game/player/emotes*", &LobbyPresenter::AutoEquipEmotes);
    Observe("/game/player/herotoken", &LobbyPresenter::MarkTopBarDirty);
    Observe("/game/player/warpass*", &LobbyPresenter::UpdateBattlepass);
    // The pass is observed twice. An added entry also has to start the walk, whose steps show a
    // pass's result and announce a new pass.
    Observe("/game/player/warpass/*", &LobbyPresenter::Refresh, EModificationType::Added);
    Observe("/game/player/dailybonus*", &LobbyPresenter::Refresh);
    Observe("/game/player/leagueid", &LobbyPresenter::SetupBackground);
    Observe("/game/player/offers*", &LobbyPresenter::MarkNotificationsDirty);
    Observe("/game/player/cards*", &LobbyPresenter::MarkNotificationsDirty);
}

// A view's place in this list is the number by which SetPage() and SelectedScreen() know it:
// BattlePage is 2, so the battle view must stay third. The last place, EventsPage = 4, holds the
// view of the tournaments. The view of eventsPresenter_ isn't in the list.
void LobbyPresenter::SetupPages() {
    // In the order of Page.
    const std::vector<BasePage*> pages{
        shopPresenter_->View().Get(),

        deckPresenter_->View().Get(),

        battlePresenter_->View().Get(),

        communityPresenter_->View().Get(),

        tournamentsPresenter_->View().Get(),
    };
    // Refresh() doesn't walk while the pages are scrolling. Without a new call on arrival, a
    // notice that fell due during the scroll would wait for some unrelated change.
    for (BasePage* page : pages) untilDisposed += page->onPageFullScreen.Connect([this] { Refresh(); });
    view->SetPages({pages.begin(), pages.end()});
}

void LobbyPresenter::SetupTopBar() {
    TopBar& bar = *view->topBar;
    topBar_.emplace(Context(), bar, walk_);
    untilDisposed += bar.onMoreGems.Connect([this] { GoToShop(Currency::Gems, "more_gems"); });
    untilDisposed += bar.onMoreGold.Connect([this] { GoToShop(Currency::Gold, "more_gold"); });
    untilDisposed += bar.onMoreHeroTokens.Connect([this] { GoToShop(Currency::HToken, "more_hero_tokens"); });
    untilDisposed +=
        bar.onMenu.Connect([this, &bar] { menuPresenter_->PresentBelow(bar.GetMenuButton(), bar.HasNews()); });
    // The player asks for this popup himself, so it goes into messagePopup_ and leaves duePopup_
    // to the walk.
    untilDisposed += bar.onShowProfile.Connect([this] {
        if (IsPresenting()) ShowPlayerProfil(messagePopup_, ProfileFrom::Lobby);
    });
    untilDisposed += menuPresenter_->onNews.Connect([&bar] { bar.SetHasNews(false); });
    // A level may already be owed when the lobby is set up. The flag keeps it until the walk
    // reaches ShowLevelUp(), which clears it, so one flag leads to at most one popup.
    shouldDisplayLevelUp_ = topBar_->IsLevelOwed();
    untilDisposed += topBar_->onLevelReached.Connect([this] {
        shouldDisplayLevelUp_ = true;
        Refresh();
    });
    untilDisposed += Session().playerManager()->SetTopbarRefresh([this] {
        if (IsPresenting()) topBar_->UpdateNow();
    });
}

void LobbyPresenter::OnViewOpened() {
    const auto refresh = [this] { Refresh(); };
    IPlayerManager& player = *Session().playerManager();
    untilClosed += player.ListenPlayerChanges([this] { MarkTopBarDirty(); });
    untilClosed += player.ListenRequestClanProfil(refresh);
    untilClosed += player.ListenRequestPromoCode(refresh);
    untilClosed += player.ListenRequestPlayerProfil(refresh);
    untilClosed += player.ListenRequestDeck(refresh);
    untilClosed += player.ListenFriendInvites(refresh);
    // When a popup closes, the lobby can become the active view again. HasFocus() then changes
    // without any change in the player's data, so the walk has to be tried here.
    untilClosed += Views().ListenViewChanges([this](const Ref<IView>&) {
        UpdateTopBarVisibility();
        Refresh();
    });
    untilClosed += Session().mailManager()->ListenMailsChanges(refresh);
    untilClosed += OnUnhandledAdReward().Connect([this] { walk_.RefreshLater(); });
    // The account's profile may arrive after the lobby has opened. Only then is it known whether the account was linked
    // automatically.
    untilClosed += AccountManager::OnProfilUpdated().Connect([this] { walk_.RefreshLater(); });
    untilClosed += Session().rewardManager()->ListenRewardChanges([this] { UpdateFreeChest(); });
    untilClosed +=
        RPCManager::onNotFoundRpcResult().Connect([this](const std::string& name) { NotFoundRpcResult(name); });

    // The guide gets its window before the loop below presents it along with the other standing
    // presenters.
    if (ftuePresenter_) ftuePresenter_->SetLobbyWindow(view);
    for (const auto& presenter : standing_) presenter->Present();
    UpdateContribution();
    UpdateEventsNotifications();
    // Comes after the presenters are presented, since it may ask one of them to show a hero, an
    // offer or the league info.
    ReturnToLastPage();
    // Must follow ReturnToLastPage(), which would otherwise leave the page that shows the wait.
    if (isRequestingMatch_) ShowRequestMatch();  // the request was made while the lobby was loading
}

void LobbyPresenter::OnDisposing() {
    untilClosed.End();  // the popups close now; that must not trigger the next step of the walk
    // The handlers connected in Setup() use topBar_ unchecked, so they are disconnected before it
    // is reset below.
    untilDisposed.End();
    backgroundLoading_ = nullptr;
    newsFeedOperation_ = nullptr;
    ObserverPresenter::OnDisposing();
    mails_ = nullptr;
    topBar_.reset();
}

// --- top bar and valley

bool LobbyPresenter::ShouldTopBarBeVisible() const {
    // The walk asks this too: it brings new values to the bar only on pages where the bar can be
    // seen.
    const int page = view->scrollpages->SelectedScreen();
    return !isRequestingMatch_ && page != CommunityPage && page != EventsPage;
}

// The new values don't appear at once. The walk shows them in its top bar step, after the steps
// for level-up, name and mails, so a popup of those steps comes first.
void LobbyPresenter::MarkTopBarDirty() {
    topBar_->MarkDirty();
    Refresh();
}

// Called at setup, on a change of league and in the walk, so it must be cheap when nothing has
// changed. With league 3 loaded, another call with 3 returns early and one with 4 loads again.
// Without player data nothing is noted, and a later call tries again.
void LobbyPresenter::SetupBackground() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    if (!player || lastLoadedLeagueId_ == player->leagueId) return;
    backgroundLoading_ = nullptr;
    // Noted before the loading starts, so that calls made during the loading don't start it a
    // second time.
    lastLoadedLeagueId_ = player->leagueId;
    backgroundLoading_ = view->LoadValley(player->leagueId);
}

// --- changing pages

void LobbyPresenter::ReturnToLastPage() {
    // The flags for training and event matches are cleared as they are used; otherwise the next
    // opening of the lobby would go to the same page again.
    PlayerPrefsManager& preferences = *Session().prefsManager();
    const Params* watched = Session().playerManager()->LastSpectateData();
    // Both the data of the last watched match and its type can be missing, so the comparison
    // further down tests this pointer before reading it.
    const Value* watchedType = watched ? watched->Find("type") : nullptr;
    if (preferences.IsTraining()) {
        const std::uint64_t hero = preferences.TryHero(), skin = preferences.TrySkin();
        preferences.SetTryHero(0);
        preferences.SetTrySkin(0);
        preferences.SetIsTraining(false);
        if (hero != 0 && preferences.TryOverLeagueInfo()) {
            preferences.SetTryOverLeagueInfo(false);
            view->SetPage(BattlePage);
            return battlePresenter_->RestoreLeagueInfo(hero);
        }
        // After a trial of hero 5 with a skin he lacks, the shop opens at that skin's offer. With
        // a skin he owns, or none, the deck page opens and shows hero 5.
        const bool isFromShop =  // skins that the player lacks are tried from the shop, his own from the hero's card
            IsSet(skin) && !std::ranges::count(Session().playerManager()->GetSkins(), skin, &SkinData::id);
        view->SetPage(isFromShop ? ShopPage : DeckPage);
        if (isFromShop) return shopPresenter_->ShowOfferForSkin(skin);
        if (hero != 0) deckPresenter_->ShowHero(hero);
    } else if (preferences.IsEventMatch()) {
        preferences.SetIsEventMatch(false);
        eventsPresenter_->View()->BringToFront();
        view->SetPage(EventsPage);
    } else if (RequestedMatchType() == ERequestedMatchType::Spectate && watchedType &&
               *watchedType == Value(std::string("Match"))) {
        ReturnToCommunity();
    } else {
        view->SetPage(BattlePage);
    }
}

void LobbyPresenter::GoToShop(Currency wanted, std::string_view analyticsEvent) {
    AnalyticsManager::LogEvent(analyticsEvent);
    // Another active view would stay in front of the shop page, so it is closed first. The lobby's
    // own window must stay open.
    if (const auto active = Views().ActiveView(); active && active != view.Get()) active->Close();
    view->SetPage(ShopPage);
    shopPresenter_->OnMoreCurrency(wanted);
}

void LobbyPresenter::GoToMineBots() {
    if (!IsPresenting()) return;
    view->SetPage(ShopPage);
    shopPresenter_->View()->ScrollToMineBot();
}

// --- waiting for a match

void LobbyPresenter::SetRequestMatch(bool isRequesting) {
    // Stored even when the lobby can't show it yet; OnViewOpened() then catches up.
    isRequestingMatch_ = isRequesting;
    if (IsPresenting() && topBar_) ShowRequestMatch();
}

void LobbyPresenter::ShowRequestMatch() {
    using enum ERequestedMatchType;
    const ERequestedMatchType type = AwaitedMatchType();
    if (isRequestingMatch_) {
        // A friendly duel has no case of its own, so its wait appears on the battle page. That is
        // why the branch for the end of the wait takes the player back to the community page for
        // this type.
        const Page page = type == ClanMatch ? CommunityPage : type == Event ? EventsPage : BattlePage;
        view->bottomBar->Hide();
        view->SetPage(page);
        view->SetScrollingEnable(false);
        if (page == BattlePage) {
            view->DarkenBackground();
            battlePresenter_->isAllowToRefresh = false;
            battlePresenter_->SetRequestMatch(true, 0);
        }
    } else {
        if (type == FriendlyDuel) view->SetPage(CommunityPage);
        battlePresenter_->SetRequestMatch(false, 0);
        if (eventsPresenter_->IsRequestingMatch()) eventsPresenter_->OnMatchRequestCancelled();
        view->bottomBar->Show();
        view->SetScrollingEnable(true);
        view->BrightenBackground();
        // HasFocus() was false during the wait, so notices that fell due meanwhile are checked
        // now.
        Refresh();
    }
    UpdateTopBarVisibility();
}

void LobbyPresenter::WithdrawRequest() {
    // Only asks for the withdrawal. The flag and the locked page are left to
    // SetRequestMatch(false).
    if (isRequestingMatch_) MatchManager::RequestQuitMatch();
}

void LobbyPresenter::OnQuit() {
    isRequestingMatch_ ? WithdrawRequest() : Platform::Actions().moveToBackground();
}

// --- automatic changes

// New emotes are put into empty places of the deck.
void LobbyPresenter::AutoEquipEmotes() {
    if (!IsPresenting()) return;
    std::vector<EntityId> deck = Session().playerManager()->GetEmoteDeck();
    // Dropping the empty places closes the gaps: {7, empty, 9} becomes {7, 9}. If the player owns
    // 7, 9 and 12, the loop below makes it {7, 9, 12}.
    std::erase_if(deck, [](EntityId slot) { return slot >= 0xFFFFFFFF; });
    const std::size_t filled = deck.size();
    for (const EmoteData& emote : Session().playerManager()->GetEmotes())
        if (deck.size() < emoteDeckSize && std::ranges::find(deck, emote.id) == deck.end()) deck.push_back(emote.id);
    // Nothing is sent if no emote was added, as when the deck is full or already holds all the
    // player's emotes.
    if (deck.size() > filled) untilDisposed += Send(Requests::EditEmoteDeck, deck, {});
}

void LobbyPresenter::NotFoundRpcResult(const std::string& name) {
    // For any other name textId stays null and no message appears.
    const char* textId = name == "Web3MintGoldMineResult"    ? "miner_bot_mint_started"
                         : name == "Web3MintLootCrateResult" ? "NFT_transaction_successfull"
                                                             : nullptr;
    if (textId)
        messagePopup_.Show(std::make_shared<MessagePresenter>(Views(), Localisation::GetLocaleText("gui", textId)));
}

}  // namespace Korrund
