#pragma once

#include <optional>
#include <vector>

#include "Corvane.Runtime/foundation/sound/SoundEvent.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneObject.h"
#include "Tovrenn.Runtime/ui/pages/IPage.h"

namespace Korrund {

// Shows pages side by side in the ScrollArea on its object. After a drag they snap to the nearest page, and a flick
// changes to the next page. In languages that are read from right to left, the pages start on the right; their numbers
// stay the same.
//
//     <HorizontalScrollSnap startingPageIndex="2" ScrollArea.content="row"><Object name="row"/></HorizontalScrollSnap>
class HorizontalScrollSnap : public Component {
public:
    using Page = Ref<Component>;  // a component that implements IPage

    Signal<IPage&> onPageSelected;

    int startingPageIndex = 0;   // the page that is shown after each layout
    bool autoloadPages = false;  // uses all pages among its children
    float lerpSpeed = 10;        // speed of a snap: fraction of the remaining distance per second
    float minimalSnap = 5;       // distance at which a snap ends, in units
    bool useFastSwipe = true;
    int fastSwipeThreshold = 100;  // pixels per second

    // The following parts are optional.
    Ref<SceneObject> pagination;  // its toggles show the current page
    Ref<PlainButton> nextButton, prevButton;
    Ref<SceneObject> positionMarker;  // moves within its parent as the pages move
    SoundEventPtr swipeSound;

    const std::vector<Page>& Pages() const { return pages_; }
    void SetPages(std::vector<Page> pages);  // the layout is updated in the next frame in which the view accepts input

    void SetPage(int pageNumber);  // before the first layout: sets the starting page
    void NextScreen();
    void PreviousScreen();

    // Finds a page by its exact class.
    template <class T>
    T* GetPage() const {
        return dynamic_cast<T*>(PageAt(Find(typeid(T))));
    }
    template <class T>
    int GetPageIndex() const {  // 0 when there is no such page
        return std::max(Find(typeid(T)), 0);
    }
    template <class T>
    void SetPage() {
        if (const int index = Find(typeid(T)); index >= 0) SetPage(index);
    }

    float NormalizedPosition() const;  // 0 at the first page, 1 at the last; also before the first layout
    float ScreenPos() const;           // in pages: 2.5 is halfway between the third and the fourth
    int CurrentScreen() const;         // index of the nearest page
    IPage* CurrentPage() const { return PageAt(CurrentScreen()); }
    int SelectedScreen() const { return selectedScreen_; }  // -1 before the first layout
    IPage* SelectedPage() const { return PageAt(selectedScreen_); }

    bool Interactable() const { return interactable_; }  // set by the owner: the player may swipe
    void SetInteractable(bool interactable);
    bool IsInteractive() const;  // also requires that the view accepts input
    bool IsLerping() const { return snapTarget_.has_value(); }
    bool IsDragging() const { return isDragging_; }
    ScrollArea& ScrollRect() const;

    void Created();
    void Started() { Update(); }  // it is drawn for the first time with its pages
    void Update();
    void Disabled();
    void RectChanged();
    void OnBeginDrag(PointerEvent& event);
    void OnDrag(PointerEvent& event);
    void OnEndDrag(PointerEvent& event);

private:
    int Count() const { return static_cast<int>(positions_.size()); }  // number of pages in the last layout
    IPage* PageAt(int index) const;
    int Find(const std::type_info& pageClass) const;
    Transform& Row() const;

    void DistributePages();
    void ChangeSides();  // called when the language changes the reading direction
    void InitPages();
    void InitBullets();
    void SelectPage(int index);
    void SnapTo(int index);
    void StepSnap();
    void SetActiveScreens();
    void MoveMarker();
    int FlickTarget() const;  // -1: the drag wasn't a flick, or there is no page in that direction

    std::vector<Page> pages_;
    std::vector<float> positions_;  // x of the row for each page
    bool dirtyPages_ = false, fromTheRight_ = false, interactable_ = true;
    int currentScreen_ = -1;  // the page where the movement last ended or leads to
    int selectedScreen_ = -1;
    std::optional<float> snapTarget_;
    std::optional<float> lastPos_;  // position at the last call of SetActiveScreens()

    bool isDragging_ = false;
    int startDragScreen_ = 0;
    Vec2 dragDelta_;      // smoothed movement for each drag event
    float dragTime_ = 0;  // smoothed duration for each drag event, in seconds

    std::vector<Ref<Toggle>> bullets_;
    Subscriptions buttonClicks_, bulletClicks_;
    bool isSettingBullet_ = false;
};

}  // namespace Korrund
