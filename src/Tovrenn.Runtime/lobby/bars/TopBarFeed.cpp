/*
 * Moves the player's data from the live copy to the bar, and what the bar displays back into the
 * stored copy returned by Shown(). UpdateTopBar() hands changed live data to the counters, whose
 * signals then write the values they have reached into Shown(). The difference between the two
 * copies tells what is still to be counted and whether a level is still to be announced. While
 * values rise, the step list is held by a wait that WaitTopBarRefresh() ends. UpdateVisibility()
 * decides from the active view whether values count up or jump.
 */
#include "Tovrenn.Runtime/lobby/bars/TopBarFeed.h"

#include <algorithm>

#include "Engine/Engine.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// Views that sell something: the player's resources must be visible above them.
constexpr std::string_view viewsWithCounters[] = {
    "PopupHeroSelection", "PopupNotEnoughGems",    "PopupNotEnoughHeroTokens",
    "PopupNotEnoughGold", "PopupTierAdvance",      "PopupQuestReroll",
    "PopupBuyBattlepass", "PopupEventTickets",     "PopupBuyEventPass",
    "PopupBuyCard",       "PopupBuyEmote",         "PopupBuyGold",
    "PopupBuyHero",       "PopupBuyHeroSkin",      "PopupBuyTowerSkin",
    "PopupSpecialOffer",  "PopupDailyReward",      "PopupChestInfo",
    "PopupCardInfo",      "PopupCardInfoB",        "PopupEditName",
    "PopupClanCreate",    "PopupConvertQlcToGems", "PopupConvertVNTR"};
constexpr std::string_view question = "PopupQueryMessage";  // may be a question about a purchase in the popup below it

}  // namespace

TopBarFeed::TopBarFeed(const ScreenContext& context, TopBar& bar, StepList& walk)
    : context_(context), bar_(&bar), walk_(walk) {
    // Connected before the first values are set below, so that changes made by them are stored
    // too.
    subscriptions_ += bar.onShowExp.Connect([this](Vec2 position) { ShowExp(position); });
    subscriptions_ += bar.onExpFull.Connect([this] { OnExpFull(); });
    subscriptions_ += bar.onGoldChange.Connect([this](std::uint32_t gold) { Shown().gold = gold; });
    subscriptions_ += bar.onGemsChange.Connect([this](std::uint32_t gems) { Shown().gems = gems; });
    subscriptions_ += bar.onHeroTokensChange.Connect([this](std::uint32_t tokens) { Shown().heroTokens = tokens; });
    subscriptions_ += bar.onXpChange.Connect([this](std::uint32_t xp) { Shown().xp = xp; });
    bar.SetShowHeroTokens(true);

    MetaPlayerData& shown = Shown();
    // These fields aren't counted up, so they are taken from the live data at once. The amounts
    // stay as stored, and isDirty_ starts as true, so the first UpdateTopBar() counts up from
    // them.
    if (const MetaPlayerData* live = Live()) {
        shown.avatar = live->avatar;
        shown.name = live->name;
        shown.web3avatar = live->web3avatar;
        shown.country = live->country;
    }
    SetTopBarData(shown);
    SetLevelData(shown);
}

MetaPlayerData& TopBarFeed::Shown() const {
    return context_.Session().prefsManager()->PlayerData();
}

const MetaPlayerData* TopBarFeed::Live() const {
    return context_.Session().playerManager()->GetPlayerData();
}

// --- counters

void TopBarFeed::MarkDirty() {
    isDirty_ = true;
    // The balance jumps, but the flag stays set: experience and level are still left to
    // UpdateTopBar().
    if (sells_) ShowBalance();
}

void TopBarFeed::UpdateTopBar() {
    const MetaPlayerData* live = isDirty_ ? Live() : nullptr;
    // Without live data the flag isn't cleared, and a later call tries again.
    if (!live) return;
    isDirty_ = false;
    SetPlayerData(*live);
}

void TopBarFeed::UpdateNow() {
    MarkDirty();
    if (countsUp_) UpdateTopBar();
}

void TopBarFeed::ShowBalance() {
    if (const MetaPlayerData* live = Live())
        bar_->ShowBalance(static_cast<int>(live->gold), static_cast<int>(live->gems),
                          static_cast<int>(live->heroTokens));
}

void TopBarFeed::SetPlayerData(const MetaPlayerData& data) {
    MetaPlayerData& shown = Shown();
    // Must be computed before SetTopBarData(), because the bar's signals change `shown` as the
    // counters move.
    const int rises = (data.xp > shown.xp) + (data.gems > shown.gems) + (data.gold > shown.gold);
    if (rises > 0) {
        // One second for each rising value and one more: if experience and gold rise, the wait
        // lasts three seconds.
        topBarRefreshDelay_ = Clock::Time() + rises + 1;
        // An update during a count only moves the end time. Taking a second wait here would need a
        // second routine to release it.
        if (!std::exchange(isCollecting_, true)) countUp_ = bar_->StartRoutine(WaitTopBarRefresh(walk_.Wait()));
    }
    SetTopBarData(data);
    // Here `shown` may already hold what the counters wrote during SetTopBarData(). If experience
    // still has to rise, the level is left alone, and OnExpFull() reports it when the gauge is
    // full.
    if (data.xp <= shown.xp && data.level != shown.level) {  // the gauge won't fill up, which would announce the level
        SetLevelData(data);
        UpdateLevelData(data);
    }
    shown.web3avatar = data.web3avatar;
    shown.avatar = data.avatar;
}

Routine TopBarFeed::WaitTopBarRefresh(std::function<void()> resume) {
    while (Clock::Time() < topBarRefreshDelay_) co_await NextFrame();
    // Cleared before resume(), so that an update made during that call takes a wait of its own.
    isCollecting_ = false;
    resume();
}

void TopBarFeed::SetTopBarData(const MetaPlayerData& data) {
    bar_->SetAvatar(data.Avatar());
    bar_->SetXp(static_cast<int>(data.xp));
    bar_->SetGems(static_cast<int>(data.gems));
    bar_->SetHeroTokens(static_cast<int>(data.heroTokens));
    bar_->SetGold(static_cast<int>(data.gold));
}

// --- level

void TopBarFeed::SetLevelData(const MetaPlayerData& data) {
    const auto level = static_cast<int>(data.level);
    isMaxLevel_ = level >= StaticDataManager::GetMaxPlayerLevel();
    // Levels are counted from 0 in the data and from 1 on the screen: 4 is displayed as 5.
    bar_->SetLevel(level + 1);
    bar_->SetXpMin(static_cast<int>(data.prevLevelXp));
    // A limit of 0 means that there is no next level.
    bar_->SetXpMax(data.nextLevelXp ? static_cast<int>(data.nextLevelXp) : LimitedCollector::Unlimited);
}

void TopBarFeed::UpdateLevelData(const MetaPlayerData& data) {
    MetaPlayerData& shown = Shown();
    shown.level = data.level;
    shown.nextLevelXp = data.nextLevelXp;
    shown.prevLevelXp = data.prevLevelXp;
}

void TopBarFeed::UpdateLevel() {
    if (const MetaPlayerData* live = Live()) SetLevelData(*live);
}

bool TopBarFeed::IsLevelOwed() const {
    const MetaPlayerData &shown = Shown(), *live = Live();
    // Compares with the experience displayed so far. With a stored limit of 500 and a higher live
    // level, 480 gives false and 500 gives true.
    return live && live->level > shown.level && shown.nextLevelXp > 0 && shown.xp >= shown.nextLevelXp;
}

void TopBarFeed::OnExpFull() {
    if (IsLevelOwed()) onLevelReached();
}

void TopBarFeed::ShowExp(Vec2 screenPosition) {
    const MetaPlayerData* live = Live();
    if (!live) return;
    TooltipData data{.locTable = "gui", .locId = "Max", .position = screenPosition + Vec2{10, 0}, .offset = {0, -50}};
    // Shows progress within the level: 650 between 500 and 800 becomes 150 of 300. Without such a
    // range the text remains "Max".
    if (live->prevLevelXp < live->nextLevelXp) {
        data.locId = "lobby_xp";
        data.locArgs = {std::int64_t{live->xp} - live->prevLevelXp,
                        std::int64_t{live->nextLevelXp} - live->prevLevelXp};
    }
    tooltip_.Show(std::make_shared<TooltipPresenter>(context_.Views(), std::move(data)));
}

// --- visibility

void TopBarFeed::UpdateVisibility(bool shouldBeVisible) {
    const Ref<IView> active = context_.Views().ActiveView();
    const bool isLobby = dynamic_cast<const LobbyWindow*>(active.Get());
    const std::string name = active ? active->GetScreenName() : "";
    // A question leaves sells_ as it was, so the bar stays above a purchase that is being
    // confirmed.
    if (name != question) sells_ = std::ranges::count(viewsWithCounters, name) > 0;
    countsUp_ = isLobby && shouldBeVisible;
    // Also ends a count that the lobby no longer shows, by jumping to the live amounts.
    if (sells_ || (isCollecting_ && !countsUp_)) ShowBalance();
    // Set before the bar is forced to the top, so that it doesn't appear there with an outdated
    // order.
    bar_->SetTopDrawOrder(context_.Views().GetMaximalSortingOrder() + 15);
    bar_->SetForceDrawOnTop(sells_);
    bar_->SetShowInfo(isLobby);
    bar_->SetVisible(sells_ || shouldBeVisible);
}

}  // namespace Korrund
