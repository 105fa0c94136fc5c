/*
 * Lays out pages side by side in the row of a scroll area and brings that row to rest on one page.
 * New pages or sizes only mark the layout as dirty; Update() rebuilds it, then advances a snap,
 * selects the nearest page and tells pages that they enter or leave the screen. currentScreen_ is
 * the page last headed for, selectedScreen_ the one last announced, and CurrentScreen() the one
 * nearest to the row's position. Buttons and bullets go through SetPage(), as does a flick to
 * another page.
 */
#include "Tovrenn.Runtime/ui/pages/HorizontalScrollSnap.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/ui/pointer/Forwarding.h"
#include "Corvane.Runtime/ui/pointer/RaycastTarget.h"
#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Fonts.h"
#include "base/Rounding.h"

namespace Korrund {

void HorizontalScrollSnap::Created() {
    ScrollArea& scroll = ScrollRect();
    scroll.horizontal = true, scroll.vertical = false;
    scroll.inertia = false, scroll.scrollSensitivity = 0;  // they would stop it between two pages
    if (nextButton) buttonClicks_ += nextButton->onClick.Connect([this] { NextScreen(); });
    if (prevButton) buttonClicks_ += prevButton->onClick.Connect([this] { PreviousScreen(); });
    if (!autoloadPages) return;
    std::vector<Page> found;
    // Casts from the page interface to the component that implements it; PageAt() casts back.
    for (IPage* page : Object().GetAllInChildren<IPage>()) found.push_back(dynamic_cast<Component*>(page));
    SetPages(std::move(found));
}

void HorizontalScrollSnap::Update() {
    if (pages_.empty()) return;
    ScrollRect().SetEnabled(IsInteractive());
    // The layout waits until the canvas group accepts input. Until then, SetPage() only stores its
    // index.
    if (dirtyPages_ && CanvasGroup::Of(Object()).interactable) {
        DistributePages();
        InitPages();
    }
    if (positions_.empty()) return;
    if (!dirtyPages_ && fromTheRight_ != Fonts::RightToLeft()) ChangeSides();
    if (IsLerping()) StepSnap();
    // This also runs during a drag, so the selection follows the page nearest to the row's
    // position.
    if (!IsLerping()) SelectPage(CurrentScreen());
    if (lastPos_ == ScreenPos()) return;
    SetActiveScreens();
    MoveMarker();
}

void HorizontalScrollSnap::Disabled() {
    ScrollRect().SetEnabled(false);
    if (std::exchange(isDragging_, false)) SnapTo(CurrentScreen());  // it won't get the drag's end
}

// Keeps the current page when the window is resized.
void HorizontalScrollSnap::RectChanged() {
    if (!std::exchange(dirtyPages_, true) && selectedScreen_ >= 0) startingPageIndex = selectedScreen_;
}

// --- layout

void HorizontalScrollSnap::SetPages(std::vector<Page> pages) {
    pages_ = std::move(pages);
    dirtyPages_ = true;
}

// Gives each page a slot and stores the row position that shows it. With 3 pages of width 1000,
// the positions are 0, -1000 and -2000; from right to left, they are -2000, -1000 and 0.
void HorizontalScrollSnap::DistributePages() {
    const Rect area = Object().Place().GetRect();
    const float width = std::ceil(area.width);
    const auto count = static_cast<float>(pages_.size());
    fromTheRight_ = Fonts::RightToLeft();
    Row().SetAnchors({0, 0}, {0, 1});
    Row().SetPivot({0, 0.5f});
    Row().SetOffsets({0, 0}, {width * count, 0});

    positions_.clear();
    for (int i = 0; i < std::ssize(pages_); i++) {
        const IPage* page = PageAt(i);
        const auto number = static_cast<float>(i);
        const float left = width * (fromTheRight_ ? count - 1 - number : number);
        // Stored for a missing page too, so that positions_ and pages_ share their indices.
        positions_.push_back(-left);
        if (!page) continue;
        SceneObject& object = page->GetTransform();
        object.SetParent(ScrollRect().content.Get());
        object.Place().SetLocalScale({1, 1, 1});
        object.Place().SetAnchors({0, 0}, {0, 1});
        object.Place().SetOffsets({left, 0}, {left + width, 0});
        if (auto* canvas = object.Get<Canvas>()) canvas->overrideSorting = false;
        for (auto* forwarding : object.GetAllInChildren<DragForwarding>()) forwarding->horizontalForward = &Object();
    }
}

void HorizontalScrollSnap::ChangeSides() {
    // Must be read before the layout changes, because it is computed from the old positions.
    const int shown = CurrentScreen();
    snapTarget_.reset();
    DistributePages();
    Row().SetAnchoredPosition({positions_[static_cast<std::size_t>(shown)], 0});
    SetActiveScreens();
    MoveMarker();
}

void HorizontalScrollSnap::InitPages() {
    // Cleared before any page is notified, so that a handler calling SetPage() changes the page
    // instead of just storing an index.
    dirtyPages_ = false;
    snapTarget_.reset();
    // An index outside the range goes to the nearest end: 7 becomes 2 with three pages.
    currentScreen_ = std::clamp(startingPageIndex, 0, Count() - 1);
    Row().SetAnchoredPosition({positions_[static_cast<std::size_t>(currentScreen_)], 0});
    InitBullets();
    IPage* page = PageAt(currentScreen_);
    if (page) page->OnEnterScreen();
    if (currentScreen_ != selectedScreen_)
        SelectPage(currentScreen_);
    else if (page && !isDragging_)
        page->OnPageFullScreen();  // the layout may have interrupted a movement to this page
}

void HorizontalScrollSnap::InitBullets() {
    bullets_.clear();
    // Drops the connections of the previous layout, which would otherwise call SetPage() a second
    // time.
    bulletClicks_.End();
    if (!pagination) return;
    for (Toggle* bullet : pagination->GetAllInChildren<Toggle>()) {
        // The index is the number of bullets collected so far, taken before this one is added. The
        // flag isSettingBullet_ keeps SelectPage() from triggering a page change through its own
        // bullet.
        bulletClicks_ += bullet->onValueChanged.Connect([this, bullet, index = std::ssize(bullets_)](bool on) {
            if (on && bullet->IsActive() && !isSettingBullet_) SetPage(static_cast<int>(index));
        });
        bullets_.push_back(bullet);
    }
}

// --- changing pages

void HorizontalScrollSnap::SetPage(int pageNumber) {
    // Without a finished layout there is no position to move to, so InitPages() picks up the index
    // later.
    if (dirtyPages_ || positions_.empty()) {
        startingPageIndex = pageNumber;
        return;
    }
    IPage* page = PageAt(pageNumber);
    if (!page) return;
    if (pageNumber == currentScreen_) return page->OnRefresh();
    if (auto* sounds = SoundManager::Instance(); sounds && swipeSound) sounds->PlayEvent(swipeSound);
    if (IPage* left = PageAt(currentScreen_)) left->OnMoveOut();
    // The snap must start before the selection. SelectPage() then sees a movement and leaves
    // OnPageFullScreen() to StepSnap() on arrival.
    SnapTo(pageNumber);
    SelectPage(pageNumber);
}

// Counts from the nearest page, not from the target. At position 0.4 on the way from page 0 to 1,
// it asks for page 1 again, which only refreshes that page.
void HorizontalScrollSnap::NextScreen() {
    if (CurrentScreen() < Count() - 1) SetPage(CurrentScreen() + 1);
}

void HorizontalScrollSnap::PreviousScreen() {
    if (CurrentScreen() > 0) SetPage(CurrentScreen() - 1);
}

void HorizontalScrollSnap::SelectPage(int index) {
    IPage* page = PageAt(index);
    // Update() calls this repeatedly, so an unchanged selection must not be announced again.
    if (!page || index == selectedScreen_) return;
    selectedScreen_ = index;
    if (const auto at = static_cast<std::size_t>(index); at < bullets_.size() && bullets_[at]) {
        isSettingBullet_ = true;
        bullets_[at]->SetOn(true);
        isSettingBullet_ = false;
    }
    page->OnPageSelected();
    onPageSelected(*page);
    if (!IsLerping() && !isDragging_) page->OnPageFullScreen();
}

// Only sets the target; Update() does the moving. The index must be at least 0, as all callers
// ensure.
void HorizontalScrollSnap::SnapTo(int index) {
    if (index >= Count()) return;
    currentScreen_ = index;
    snapTarget_ = positions_[static_cast<std::size_t>(index)];
}

void HorizontalScrollSnap::StepSnap() {
    float x = Row().AnchoredPosition().x;
    // Covers a share of the remaining distance: at speed 10 and 0.02 seconds, 1000 shrinks to 800,
    // then 640. The limit of 1 prevents overshooting after a long frame.
    x += (*snapTarget_ - x) * std::min(lerpSpeed * Clock::DeltaTime(), 1.0f);
    const bool hasArrived = std::abs(*snapTarget_ - x) < minimalSnap;
    Row().SetAnchoredPosition({hasArrived ? *snapTarget_ : x, 0});
    if (!hasArrived) return;
    snapTarget_.reset();
    // If the page reached isn't selected yet, SelectPage() reports it as full screen later in the
    // same Update().
    if (IPage* page = SelectedPage(); page && CurrentScreen() == selectedScreen_) page->OnPageFullScreen();
}

// In the first call all pages count as visible, so that OnExitScreen() is called for those outside the screen.
void HorizontalScrollSnap::SetActiveScreens() {
    const float now = ScreenPos();
    const std::optional<float> before = std::exchange(lastPos_, now);
    for (int i = 0; i < Count(); i++) {
        // The limit just below 1 keeps resting neighbours out despite small rounding errors. At
        // position 1, page 2 is unseen; at 1.02 it is 0.98 away and enters.
        const auto isSeenAt = [i](float position) { return std::abs(position - static_cast<float>(i)) < 0.99f; };
        const bool wasSeen = !before || isSeenAt(*before);
        IPage* page = PageAt(i);
        if (page && isSeenAt(now) != wasSeen) wasSeen ? page->OnExitScreen() : page->OnEnterScreen();
    }
}

void HorizontalScrollSnap::MoveMarker() {
    if (!positionMarker) return;
    const Rect track = positionMarker->Parent()->Place().GetRect();
    // Limited so that the marker stays on its track when the row is dragged past an end.
    const float part = std::clamp(ScrollRect().NormalizedPosition().x, 0.0f, 1.0f);
    Transform& place = positionMarker->Place();
    place.SetLocalPosition({track.x + track.width * part, place.LocalPosition().y, 0});
}

// --- dragging

void HorizontalScrollSnap::OnBeginDrag(PointerEvent&) {
    if (!IsInteractive()) return;
    isDragging_ = true;
    startDragScreen_ = CurrentScreen();
    dragDelta_ = {};
    if (IPage* page = PageAt(startDragScreen_)) page->OnMoveOut();
}

void HorizontalScrollSnap::OnDrag(PointerEvent& event) {
    if (!IsInteractive()) return;
    constexpr float newest = 0.7f;  // weight of the newest value in the smoothed ones
    // From zero, two movements of 10 give 7 and then 9.1, so a single uneven frame doesn't decide
    // the flick.
    dragDelta_ += (event.delta - dragDelta_) * newest;
    dragTime_ += (Clock::DeltaTime() - dragTime_) * newest;
    // A running snap would pull the row against the finger.
    snapTarget_.reset();
    // Starts the drag late if input was blocked at its beginning or the widget was disabled
    // meanwhile.
    if (!isDragging_) OnBeginDrag(event);
}

void HorizontalScrollSnap::OnEndDrag(PointerEvent&) {
    if (!std::exchange(isDragging_, false) || !ScrollRect().horizontal) return;
    const int flicked = FlickTarget();
    // A flick to the page already headed for must not use SetPage(), which would refresh it
    // without setting a snap target.
    if (flicked >= 0 && flicked != currentScreen_)
        SetPage(flicked);
    else
        SnapTo(flicked >= 0 ? flicked : CurrentScreen());
}

int HorizontalScrollSnap::FlickTarget() const {
    // Compares speed without dividing by the time: a threshold of 500 at 0.02 seconds needs a
    // movement of more than 10 per frame.
    const bool isFast = dragDelta_.Length() > static_cast<float>(fastSwipeThreshold) * dragTime_;
    if (!useFastSwipe || !isFast || std::abs(dragDelta_.x) <= std::abs(dragDelta_.y)) return -1;
    // Dragging left leads to the next page, or to the previous one in a right-to-left layout.
    // Going back from page 0 gives -1, which also means no target.
    const int target = startDragScreen_ + ((dragDelta_.x < 0) != fromTheRight_ ? 1 : -1);
    return target < Count() ? target : -1;
}

void HorizontalScrollSnap::SetInteractable(bool interactable) {
    interactable_ = interactable;
    ScrollRect().SetEnabled(IsInteractive());
}

bool HorizontalScrollSnap::IsInteractive() const {
    return IsActive() && interactable_ && CanvasGroup::Of(Object()).interactable;
}

// --- position

float HorizontalScrollSnap::ScreenPos() const {
    if (Count() < 2) return 0;
    // Dividing by the signed page distance works in both directions. With pages 1000 wide, -1500
    // gives 1.5 from the left; with three pages from the right, -500 also gives 1.5.
    return (Row().AnchoredPosition().x - positions_[0]) / (positions_[1] - positions_[0]);
}

float HorizontalScrollSnap::NormalizedPosition() const {
    const float last = static_cast<float>(pages_.size()) - 1;
    if (last < 1) return 0;
    // Before the first layout, the starting page stands in for the position. Position 1.5 among
    // three pages gives 0.75.
    return (positions_.empty() ? static_cast<float>(startingPageIndex) : ScreenPos()) / last;
}

int HorizontalScrollSnap::CurrentScreen() const {
    // Positions beyond the ends count as the end pages, and the inner maximum keeps the range
    // valid without pages.
    return std::clamp(RoundToInt(ScreenPos()), 0, std::max(Count() - 1, 0));
}

// Returns null for an index out of range, an empty reference or a component that isn't a page.
IPage* HorizontalScrollSnap::PageAt(int index) const {
    if (index < 0 || index >= std::ssize(pages_)) return nullptr;
    return dynamic_cast<IPage*>(pages_[static_cast<std::size_t>(index)].Get());
}

// Matches the exact class, so a page of a derived class isn't found under its base. Returns -1 if
// there is none.
int HorizontalScrollSnap::Find(const std::type_info& pageClass) const {
    for (int i = 0; i < std::ssize(pages_); i++)
        if (const IPage* page = PageAt(i); page && typeid(*page) == pageClass) return i;
    return -1;
}

ScrollArea& HorizontalScrollSnap::ScrollRect() const {
    return *Object().Get<ScrollArea>();
}

Transform& HorizontalScrollSnap::Row() const {
    return ScrollRect().content->Place();
}

ELEMENT(HorizontalScrollSnap)
    .With<ScrollArea, RaycastTarget>()
    .Value("startingPageIndex", &HorizontalScrollSnap::startingPageIndex)
    .Value("autoloadPages", &HorizontalScrollSnap::autoloadPages)
    .Value("lerpSpeed", &HorizontalScrollSnap::lerpSpeed)
    .Value("minimalSnap", &HorizontalScrollSnap::minimalSnap)
    .Value("useFastSwipe", &HorizontalScrollSnap::useFastSwipe)
    .Value("fastSwipeThreshold", &HorizontalScrollSnap::fastSwipeThreshold)
    .Value("pagination", &HorizontalScrollSnap::pagination)
    .Value("nextButton", &HorizontalScrollSnap::nextButton)
    .Value("prevButton", &HorizontalScrollSnap::prevButton)
    .Value("positionMarker", &HorizontalScrollSnap::positionMarker)
    .Value("swipeSound", &HorizontalScrollSnap::swipeSound);

}  // namespace Korrund
