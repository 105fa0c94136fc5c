/*
 * Keeps the tabs in step with the pages. SetupButtons sorts the buttons into buttons_, which has
 * all of them, and tabs_, which has those with a page. LateUpdate then compares the scroll
 * position and the tabs' length with shownFor_ and calls UpdateTabs only on a difference; clearing
 * shownFor_ forces a new layout. Show and Hide switch visible_ at once, while the object stays
 * active until the closing animation ends.
 */
#include "Tovrenn.Runtime/lobby/bars/BottomBar.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

ELEMENT(BottomBar).Value("scroll", &BottomBar::scroll).Value("extraRoom", &BottomBar::extraRoom);

// --- tabs

void BottomBar::SetupButtons() {
    constexpr std::size_t deck = 1, battle = 2;
    // SetShowFtue runs this again, so the old connections must end first, or a tap would be
    // handled twice.
    clicks_.End();
    buttons_.clear();
    tabs_.clear();
    shownFor_.reset();
    for (Button* button : buttonGrp->GetAllInChildren<Button>()) {
        // The button isn't in buttons_ yet, so the size is its own index.
        const bool hasPage = !showFtue_ || buttons_.size() == deck || buttons_.size() == battle;
        buttons_.push_back(button);
        button->SetEnabled(hasPage);
        button->Object().GetOrAdd<CanvasGroup>().alpha = hasPage ? 1 : 0.35f;
        if (!hasPage) continue;
        button->Object().SetActive(true);
        // Pages are counted by tabs_, not by buttons: during the guide, button 1 selects page 0
        // and button 2 selects page 1.
        clicks_ += button->onClick.Connect([this, page = static_cast<int>(tabs_.size())] {
            if (visible_) scroll->SetPage(page);  // while the bar moves out, it is visible but takes no taps
        });
        tabs_.push_back(&button->Object());
    }
}

void BottomBar::SetShowFtue(bool show) {
    showFtue_ = show;
    SetupButtons();
}

SceneObject* BottomBar::GetButton(int index) const {
    return index >= 0 && index < std::ssize(buttons_) ? &buttons_[static_cast<std::size_t>(index)]->Object() : nullptr;
}

void BottomBar::LateUpdate() {
    if (tabs_.empty()) return;
    const std::pair now{scroll->NormalizedPosition(),
                        tabs_.back()->Place().LocalPosition().x - tabs_.front()->Place().LocalPosition().x};
    if (std::exchange(shownFor_, now) != now) UpdateTabs(now.first);
}

void BottomBar::UpdateTabs(float position) {
    // In units of tabs. With five tabs, position 0.625 gives 2.5, so tabs 2 and 3 each get a blend
    // of 0.5 and the others 0.
    const float at = position * static_cast<float>(tabs_.size() - 1);
    for (std::size_t i = 0; i < tabs_.size(); i++)
        if (auto* animator = tabs_[i]->Get<Animator>()) {
            animator->SetFloat(GenerateNameHash("Blend"), std::max(1 - std::abs(at - static_cast<float>(i)), 0.0f));
            animator->Advance(0);
        }

    const float first = tabs_.front()->Place().LocalPosition().x, last = tabs_.back()->Place().LocalPosition().x;
    const float x = first + (last - first) * position;
    highlight->Place().SetLocalPosition({x, highlight->Place().LocalPosition().y, 0});
    for (const auto& button : buttons_) {
        Transform& place = button->Object().Place();
        // Distance from the highlight in widths of this tab; the minimum of 1 avoids a division by
        // zero. With extraRoom 20, a tab half a width to the right shifts by 10, and one at least
        // a full width away by 20.
        const float side = (place.LocalPosition().x - x) / std::max(place.GetRect().width, 1.0f);
        place.SetShift({extraRoom * std::clamp(side, -1.0f, 1.0f), 0, 0});
    }
}

// --- badges and hints

void BottomBar::SetBadge(const Ref<NotificationBadge>& badge, int count) {
    if (badge) badge->SetNumber(count);
}

// The hint's animator plays only while it is shown.
void BottomBar::SetHint(const Ref<SceneObject>& hint, bool show) {
    if (hint) hint->SetActive(show);
}

void BottomBar::SetIsPremium(bool isPremium) {
    if (battleState) battleState->SetState(isPremium ? "premium" : "freemium");
}

void BottomBar::RewardSkull() {
    if (skullTarget) skullTarget->Fly(1);
}

// --- showing and hiding

void BottomBar::Show() {
    if (std::exchange(visible_, true)) return;
    Object().SetActive(true);
    shownFor_.reset();
    if (auto* animator = Object().Get<Animator>()) animator->Play(GenerateNameHash("open"));
}

void BottomBar::Hide() {
    if (!std::exchange(visible_, false)) return;
    if (auto* animator = Object().Get<Animator>())
        animator->Play(GenerateNameHash("close"));
    else
        OnClosed();
}

void BottomBar::OnClosed() {
    // Show() may have been called during the closing animation; then the bar must stay active.
    if (!visible_) Object().SetActive(false);
}

}  // namespace Korrund
