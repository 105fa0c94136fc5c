#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/foundation/sound/SoundEvent.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneObject.h"
#include "Tovrenn.Runtime/ui/pages/IPage.h"

namespace Korrund {

// Pages side by side in the ScrollArea on its object. After a drag they snap to the nearest one, and a flick turns
// one. Where one reads from right to left they run from the right; their numbers stay.
//
//     <HorizontalScrollSnap startingPageIndex="2" ScrollArea.content="row"><Object name="row"/></HorizontalScrollSnap>
class HorizontalScrollSnap : public Corvane::Component {
public:
    using Page = Corvane::Ref<Corvane::Component>;  // that is an IPage

    Corvane::Signal<IPage&> onPageSelected;

    int startingPageIndex = 0;   // shown after each layout
    bool autoloadPages = false;  // the pages are those below it
    float lerpSpeed = 10;        // parts of the way that is left, a second
    float minimalSnap = 5;       // units: a snap ends that near
    bool useFastSwipe = true;
    int fastSwipeThreshold = 100;  // pixels a second

    // All of these may lack.
    Corvane::Ref<Corvane::SceneObject> pagination;  // its toggles are the pages' bullets
    Corvane::Ref<Corvane::PlainButton> nextButton, prevButton;
    Corvane::Ref<Corvane::SceneObject> positionMarker;  // goes along its parent as the pages move
    Corvane::SoundEventPtr swipeSound;

    const std::vector<Page>& Pages() const { return pages_; }
    void SetPages(std::vector<Page> pages);  // they are laid out in the next frame in which its view takes input

    void SetPage(int pageNumber);  // before the layout: the one to start with
    void NextScreen();
    void PreviousScreen();

    // By their exact class.
    template <class T>
    T* GetPage() const {
        return dynamic_cast<T*>(PageAt(Find(typeid(T))));
    }
    template <class T>
    int GetPageIndex() const {  // 0 when there is none
        return std::max(Find(typeid(T)), 0);
    }
    template <class T>
    void SetPage() {
        if (const int index = Find(typeid(T)); index >= 0) SetPage(index);
    }

    float NormalizedPosition() const;  // 0 at the first page, 1 at the last
    float ScreenPos() const;           // in pages: 2.5 is half way from the third to the fourth
    int CurrentScreen() const;         // the nearest page
    IPage* CurrentPage() const { return PageAt(CurrentScreen()); }
    int SelectedScreen() const { return selectedScreen_; }  // -1 before the layout
    IPage* SelectedPage() const { return PageAt(selectedScreen_); }

    bool Interactable() const { return interactable_; }  // its owner lets the player swipe
    void SetInteractable(bool interactable);
    bool IsInteractive() const;  // and so does its view
    bool IsLerping() const { return snapTarget_.has_value(); }
    bool IsDragging() const { return isDragging_; }
    Corvane::ScrollArea& ScrollRect() const;

    void Created();
    void Update();
    void Disabled();
    void RectChanged();
    void OnBeginDrag(Corvane::PointerEvent& event);
    void OnDrag(Corvane::PointerEvent& event);
    void OnEndDrag(Corvane::PointerEvent& event);

private:
    int Count() const { return static_cast<int>(positions_.size()); }  // at the last layout
    IPage* PageAt(int index) const;
    int Find(const std::type_info& pageClass) const;
    Corvane::Transform& Row() const;

    void DistributePages();
    void ChangeSides();  // with the language
    void InitPages();
    void InitBullets();
    void SelectPage(int index);
    void SnapTo(int index);
    void StepSnap();
    void SetActiveScreens();
    void MoveMarker();
    int FlickTarget() const;  // -1: it was no flick, or there is no page that way

    std::vector<Page> pages_;
    std::vector<float> positions_;  // x of the row when it rests on each page
    bool dirtyPages_ = false, fromTheRight_ = false, interactable_ = true;
    int currentScreen_ = -1;  // where the pages last rested or were sent
    int selectedScreen_ = -1;
    std::optional<float> snapTarget_;
    std::optional<float> lastPos_;  // when the pages were last told who is on the screen

    bool isDragging_ = false;
    int startDragScreen_ = 0;
    Corvane::Vec2 dragDelta_;  // of a step of the finger, smoothed
    float dragTime_ = 0;       // the same of its seconds

    std::vector<Corvane::Ref<Corvane::Toggle>> bullets_;
    Corvane::Subscriptions buttonClicks_, bulletClicks_;
    bool isSettingBullet_ = false;
};

}  // namespace Korrund
