/*
 * Passes the player's values to the counters and turns their changes and the button clicks into
 * signals. Count() reserves width for a new value and lets the counter report a rise, which
 * Reward() turns into a flight, spaced out against those of the other counters. ShowBalance()
 * skips this path and jumps to the values. Visibility is kept in the CanvasGroup of the strip,
 * while the state above a popup goes through RefreshDrawOrder() to the bar's own Canvas and
 * CanvasGroup, so the two don't overwrite each other.
 */
#include "Tovrenn.Runtime/lobby/bars/TopBar.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Layout/LayoutElement.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/layout/ScreenFit.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr double betweenRewards = 0.5;                // minimum in seconds
constexpr float digitWidth = 25, aroundNumber = 134;  // in a counter: its picture and its button

}  // namespace

// The code below uses Canvas and CanvasGroup without a null check. Animator and OffsetSortingOrder
// are tested first, so a bar may lack them.
ELEMENT(TopBar).With<Canvas, CanvasGroup>();

void TopBar::Created() {
    // Changes no flag, but makes SetMenuFlag() write the first number to the badge.
    SetHasNews(hasNews_);
    Gauge().onFull = [this] { onExpFull(); };
    const auto tell = [](FlyingCounter& counter, Signal<std::uint32_t>& changed) {
        counter.GetCollector().onChange = [&changed](int shown) {
            // A negative value must be clamped before the cast, or -1 would be sent as 4294967295.
            changed(static_cast<std::uint32_t>(std::max(shown, 0)));
        };
    };
    tell(*exp, onXpChange);
    tell(*gold, onGoldChange);
    tell(*diamond, onGemsChange);
    tell(*heroTokens, onHeroTokensChange);

    clicks_ += profileBtn->onClick.Connect([this] { onShowProfile(); });
    clicks_ += expBtn->onClick.Connect([this] { onShowExp(Utilities::GetScreenPosition(exp->Object())); });
    clicks_ += moreGoldBtn->onClick.Connect([this] { onMoreGold(); });
    clicks_ += moreGemsBtn->onClick.Connect([this] { onMoreGems(); });
    clicks_ += moreHeroTokensBtn->onClick.Connect([this] { onMoreHeroTokens(); });
    clicks_ += menuBtn->onClick.Connect([this] { onMenu(); });
}

// --- contents

void TopBar::SetLevel(int shown) {
    level->SetText(Format("{0:N0}", shown));
    // The first level is only written. From the second call on, the sign also plays its clip, even
    // if the level is the same.
    if (!std::exchange(hasLevel_, true)) return;
    auto& player = levelSign->GetOrAdd<ClipPlayer>();
    player.playsAtStart = false;
    player.Add(AnimationClip::Find("TopBar/collect"), "collect");
    player.Play("collect");
}

void TopBar::SetHideOptions(bool hide) {
    // Kept in a field because RefreshDrawOrder() sets the menu button's state again.
    hideOptions_ = hide;
    menuBtn->Object().SetActive(!hide);
}

void TopBar::SetHasShop(bool has) {
    hasShop_ = has;
    RefreshDrawOrder();
}

void TopBar::SetMenuFlag(bool& flag, bool value) {
    flag = value;
    if (badge) badge->SetNumber(hasUnreadMessages_ + hasNews_ + hasCommunityReward_);
}

LimitedCollector& TopBar::Gauge() const {
    return *exp->Object().Get<LimitedCollector>();
}

void TopBar::ShowBalance(int goldNow, int gemsNow, int heroTokensNow) {
    const auto show = [](FlyingCounter& counter, int now) {
        // The room must fit the final value, so it is set before the jump. The jump also makes a
        // Reward() that is still waiting give up its flight.
        MakeRoom(counter, now);
        counter.JumpTo(now);
    };
    show(*gold, goldNow);
    show(*diamond, gemsNow);
    show(*heroTokens, heroTokensNow);
}

// --- flying rewards

// The widths of the digits differ, so a counter that fitted the number shown would tremble while it counts.
void TopBar::MakeRoom(FlyingCounter& counter, int value) {
    auto* size = counter.Object().Get<LayoutElement>();
    if (!size) return;  // the gauge
    // Depends on the number of characters: 1234 gets 134 + 4 * 25 = 234, and so does 9999.
    size->preferred.x = aroundNumber + digitWidth * static_cast<float>(std::to_string(value).size());
    size->Refresh();
}

void TopBar::Count(FlyingCounter& counter, int value) {
    MakeRoom(counter, value);
    if (!IsActive()) return counter.JumpTo(value);
    // Must be set before Set(), so that the rise caused by this value already finds its handler.
    counter.onRise = [this, &counter](int rise) { StartRoutine(Reward(&counter, rise)); };
    counter.Set(value);
}

Routine TopBar::Reward(Ref<FlyingCounter> counter, int quantity) {
    // Remembered before the wait, to notice a JumpTo() that happens during it.
    const int jumps = counter->Jumps();
    while (Clock::Time() - lastEmitTime_ < betweenRewards) co_await Seconds(Clock::Time() - lastEmitTime_);
    if (counter->Jumps() != jumps) co_return;  // the new value is already shown
    // Shared by the counters and set right after the check, without a wait in between. Another
    // routine that is waiting finds the new time and goes on waiting, so gold and gems don't take
    // off together.
    lastEmitTime_ = Clock::Time();
    counter->Fly(quantity);
}

// --- drawing order

void TopBar::SetAlpha(float alpha) {
    Object().Get<CanvasGroup>()->alpha = alpha;
}

void TopBar::SetTopDrawOrder(int order) {
    topDrawOrder_ = order;
    RefreshDrawOrder();
}

void TopBar::SetForceDrawOnTop(bool force) {
    if (std::exchange(forceDrawOnTop_, force) != force) RefreshDrawOrder();
}

void TopBar::SetShowInfo(bool show) {
    if (std::exchange(showInfo_, show) != show) RefreshDrawOrder();
}

void TopBar::RefreshDrawOrder() {
    // Unusable only if the bar is forced to the top and showInfo_ is false. Forced with showInfo_
    // true, it keeps its buttons.
    const bool isUsable = !forceDrawOnTop_ || showInfo_;
    if (auto* offset = Object().Get<OffsetSortingOrder>()) offset->SetEnabled(!forceDrawOnTop_);
    if (forceDrawOnTop_) {
        auto& canvas = *Object().Get<Canvas>();
        canvas.sortingOrder = topDrawOrder_;
        canvas.overrideSorting = topDrawOrder_ > 0;
    }
    CanvasGroup& group = *Object().Get<CanvasGroup>();
    // SetAlpha() may have left the bar transparent, and it must be readable above a popup.
    if (forceDrawOnTop_) group.alpha = 1;
    group.ignoreParentGroups = !isUsable;  // a popup fades out the window that contains the bar
    group.blocksRaycasts = isUsable;       // lets taps through to buttons of the popup below the bar
    menuBtn->Object().SetActive(isUsable && !hideOptions_);
    for (const auto& more : {moreGoldBtn, moreGemsBtn, moreHeroTokensBtn})
        more->Object().SetActive(isUsable && hasShop_);
    SetInteractable(isUsable);
}

bool TopBar::Interactable() const {
    return Object().Get<CanvasGroup>()->interactable;
}

void TopBar::SetInteractable(bool interactable) {
    Object().Get<CanvasGroup>()->interactable = interactable;
}

// --- showing and hiding

void TopBar::SetVisible(bool visible) {
    if (visible != visible_) visible ? Show({}, false) : Hide();
}

void TopBar::Show(std::function<void()> onOpened, bool immediate) {
    visible_ = strip->GetOrAdd<CanvasGroup>().blocksRaycasts = true;
    // Stored before the animation starts, since its end calls OnOpened(). A second Show() before
    // that replaces the callback.
    onOpened_ = std::move(onOpened);
    auto* animator = Object().Get<Animator>();
    // A start time of 1 is the end of the clip, so an immediate opening shows the final pose.
    if (animator) animator->Play(GenerateNameHash("open"), 0, immediate ? 1 : 0);
    if (!animator || immediate) OnOpened();
}

void TopBar::OnOpened() {
    // Emptied before the call, so that a later call by the animator does nothing and the callback
    // itself may call Show() with a new one.
    if (const auto opened = std::exchange(onOpened_, {})) opened();
}

void TopBar::Hide() {
    visible_ = strip->GetOrAdd<CanvasGroup>().blocksRaycasts = false;
    if (auto* animator = Object().Get<Animator>()) animator->Play(GenerateNameHash("close"));
}

}  // namespace Korrund
