/*
 * Answers where objects lie on the screen, how much of them is visible, what they say and whether
 * a finger reaches them, and scrolls lists to bring them into view. Nothing is stored between
 * calls: each answer is worked out from the present state of the scene. AreaOf turns an object's
 * rectangle into pixels, ClipOf gives the room that masks and lists leave, and SeenPart joins the
 * two with IsShown. TouchPoint builds on SeenPart and asks Pointers what a tap would really hit.
 * ListOf finds the list around an object, from which ScrollIntoView works outwards through nested
 * lists.
 */
#include "game/inspect/Sight.h"

#include <algorithm>

#include "Engine/Canvas.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"

namespace Korrund::Sight {
namespace {

// Treats a disabled component like a missing one.
template <class T>
T* ActiveOn(const SceneObject& object) {
    T* component = object.Get<T>();
    return component && component->IsActive() ? component : nullptr;
}

const SceneObject& ViewportOf(const ScrollArea& area) {
    return area.viewport ? *area.viewport : area.Object();
}

// Dragging counts as well, so an object that can only be dragged is a control too.
bool TakesTaps(const SceneObject& object) {
    return std::ranges::any_of(object.Components(), [](const auto& component) {
        const PointerHandlers& its = component->Class().pointer;
        return component->IsActive() && (its.OnPointerClick || its.OnPointerDown || its.OnDrag || its.OnBeginDrag);
    });
}

// Tells a pager from a list: it scrolls only sideways, and the child of its content that holds the
// object is as wide as the viewport, give or take 2 pixels. In a viewport of 1080, a child of 1079
// is a page and a card of 300 isn't.
bool IsOnPage(const SceneObject& object, const ScrollArea& area) {
    if (!area.horizontal || area.vertical) return false;
    const SceneObject* page = &object;
    while (page->Parent() && page->Parent() != area.content.Get()) page = page->Parent();
    return std::abs(AreaOf(*page).width - AreaOf(ViewportOf(area)).width) < 2;
}

void CollectTexts(const SceneObject& object, std::vector<std::string>& texts) {
    if (!object.IsActive()) return;
    // A hidden object only loses its own text. The search still goes on to its children, each of
    // which is judged by itself.
    if (std::optional<std::string> text = TextOf(object); text && IsShown(object)) texts.push_back(std::move(*text));
    for (std::size_t i = 0; i < object.ChildCount(); i++) CollectTexts(object.Child(i), texts);
}

}  // namespace

std::vector<SceneObject*> Roots() {
    std::vector<SceneObject*> roots;
    for (const auto& scene : Scenes::Open())
        for (const auto& root : scene->Roots())
            if (root->IsActive()) roots.push_back(root.get());
    return roots;
}

std::string PathOf(const SceneObject& object) {
    if (!object.Parent()) return object.Name();
    // Leaves out parents and objects that are merely called "Object", except for a root:
    // Shop/Object/buy becomes Shop/buy.
    return PathOf(*object.Parent()) + (object.Name() == "Object" ? "" : "/" + object.Name());
}

Rect WholeScreen() {
    return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

Rect AreaOf(const SceneObject& object) {
    return AreaOf(object, object.Place().GetRect());
}

Rect AreaOf(const SceneObject& object, const Rect& inside) {
    Canvas* canvas = object.GetInParents<Canvas>();
    // Without a canvas, the main camera shows the object. A canvas without a camera has its world
    // coordinates in pixels already.
    const Camera* camera = canvas ? canvas->EventCamera() : Camera::Main();
    const Matrix toScreen = camera ? camera->WorldToScreen() * object.Place().World() : object.Place().World();
    // Takes the smallest box around all four corners, because the object may be turned: a square
    // of 100 at 45 degrees gets an area of about 141 by 141.
    Vec2 low{INFINITY, INFINITY}, high = -low;
    for (const float x : {inside.x, inside.Right()})
        for (const float y : {inside.y, inside.Top()}) {
            const Vec3 corner = toScreen.Point({x, y, 0});
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect ClipOf(const SceneObject& object) {
    // Starts practically unlimited, so an object without masks or lists above it keeps its whole
    // area.
    Rect clip{-1e6f, -1e6f, 2e6f, 2e6f};
    for (const RectMask* mask = RectMask::For(object); mask; mask = RectMask::For(mask->Object()))
        clip = clip.IntersectWith(AreaOf(mask->Object()));
    // A list without a mask extends to the edges of the screen.
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        if (const auto* list = above->Get<ScrollArea>(); list && list->content && object.IsAtOrBelow(*list->content))
            if (!RectMask::For(*list->content)) clip = clip.IntersectWith(WholeScreen());
    return clip;
}

bool IsShown(const SceneObject& object) {
    if (!object.IsActive() || CanvasGroup::Of(object).alpha <= 0) return false;
    // A disabled canvas hides all that is below it, although the objects themselves stay active.
    for (const SceneObject* at = &object; at; at = at->Parent())
        if (const Canvas* canvas = at->Get<Canvas>(); canvas && !canvas->IsActive()) return false;
    const auto* label = object.Get<Label>();
    return !label || (label->IsActive() && label->GetColor().a > 0);
}

std::optional<Rect> SeenPart(const SceneObject& object) {
    const auto* graphic = object.Get<Graphic>();
    if (!IsShown(object) || (graphic && graphic->IsHidden())) return std::nullopt;
    // Half a pixel has to remain of an object at least 1 pixel wide, and half of its width if it
    // is narrower: 0.2 of 0.4. The same goes for the height.
    const Rect area = AreaOf(object), part = area.IntersectWith(ClipOf(object)).IntersectWith(WholeScreen());
    // An object without size counts as visible if its position is.
    if (part.width < std::min(area.width, 1.0f) / 2 || part.height < std::min(area.height, 1.0f) / 2)
        return std::nullopt;
    return part;
}

// An empty label gives an empty string and an object without a text gives nullopt, so callers can
// tell them apart.
std::optional<std::string> TextOf(const SceneObject& object) {
    if (const Label* label = ActiveOn<Label>(object)) return label->ShownText();
    if (const InputField* field = ActiveOn<InputField>(object)) return field->Text();
    return std::nullopt;
}

std::vector<std::string> TextsIn(const SceneObject& object) {
    std::vector<std::string> texts;
    CollectTexts(object, texts);
    return texts;
}

SceneObject* TakerOf(SceneObject& object) {
    SceneObject* taker = &object;
    while (taker && !TakesTaps(*taker)) taker = taker->Parent();
    return taker;
}

bool IsGrey(const SceneObject& object) {
    const auto* control = object.GetInParents<Selectable>();
    return control && !control->IsInteractable();
}

bool IsBlocked(const SceneObject& object) {
    return !CanvasGroup::Of(object).interactable;
}

std::optional<Vec2> TouchPoint(SceneObject& object) {
    const std::optional<Rect> seen = SeenPart(object);
    if (!seen) return std::nullopt;
    const SceneObject* taker = TakerOf(object);
    // Also tries points beside the middle of a control, which may be covered.
    if (taker == &object)
        for (const float y : {0.5f, 0.8f, 0.2f})
            for (const float x : {0.5f, 0.2f, 0.8f}) {
                // The middle comes first. For a visible part from x = 100 with a width of 200, it
                // tries 200, 140 and 260, at three heights each.
                const Vec2 point{seen->x + seen->width * x, seen->y + seen->height * y};
                const PointerHit hit = Pointers::FindHit(point);
                if (hit.object && TakerOf(*hit.object) == taker) return point;
            }
    // The text of a button doesn't take taps: its plate below does.
    const PointerHit hit = Pointers::FindHit(seen->Center());
    // Without a taker, only a hit on the object itself or something below it counts.
    if (hit.object && (hit.object->IsAtOrBelow(object) || (taker && TakerOf(*hit.object) == taker)))
        return seen->Center();
    return std::nullopt;
}

void CollectControls(SceneObject& root, std::vector<SceneObject*>& controls) {
    if (!root.IsActive()) return;
    // Being grey or blocked only leaves out this object; its children are still looked at.
    if (TakesTaps(root) && !IsGrey(root) && !IsBlocked(root)) controls.push_back(&root);
    for (std::size_t i = 0; i < root.ChildCount(); i++) CollectControls(root.Child(i), controls);
}

ScrollArea* ListOf(const SceneObject& object) {
    for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
        auto* list = above->Get<ScrollArea>();
        // Something beside the content, such as a scrollbar, isn't scrolled by the list. After a
        // pager the search continues, since a list may lie further out.
        if (list && list->content && object.IsAtOrBelow(*list->content) && !IsOnPage(object, *list)) return list;
    }
    return nullptr;
}

const SceneObject& OuterListOf(const SceneObject& object) {
    const ScrollArea* list = ListOf(object);
    return list ? OuterListOf(list->Object()) : object;
}

bool ScrollIntoView(const SceneObject& object) {
    bool moved = false;
    // Goes from the innermost list outwards and measures the object again in each round, because
    // the round before may have moved it.
    for (ScrollArea* list = ListOf(object); list; list = ListOf(list->Object())) {
        const Rect area = AreaOf(object), view = AreaOf(ViewportOf(*list));
        const Rect seen = area.IntersectWith(view);
        // Compares with the smaller of object and view, as an object of 800 can never fit into a
        // view of 600: there, 599 visible pixels are enough.
        const bool isCut = (list->horizontal && seen.width < std::min(area.width, view.width) - 1) ||
                           (list->vertical && seen.height < std::min(area.height, view.height) - 1);
        // Inside the list's area, it may still be covered by a floating bar.
        const PointerHit hit = Pointers::FindHit(seen.Center());
        if (isCut || (hit.object && !hit.object->IsAtOrBelow(list->Object())))
            moved |= ScrollToMiddle(*list, object.Place().RectSeenFrom(list->content->Place().World().Inverse()));
    }
    return moved;
}

bool ScrollToMiddle(ScrollArea& list, const Rect& part) {
    Transform& content = list.content->Place();
    const Transform& view = ViewportOf(list).Place();
    const Vec3 at = view.ToLocal(content.ToWorld({part.Center().x, part.Center().y, 0}));
    // Read before scrolling, since the result compares the content's position with this one.
    const Vec2 way = view.GetRect().Center() - Vec2{at.x, at.y}, before = content.AnchoredPosition();
    const Rect whole = content.RectSeenFrom(view.World().Inverse()), room = view.GetRect();
    const Vec2 hidden = whole.Size() - room.Size();
    Vec2 position = list.NormalizedPosition();
    // The normalized position runs from 0 to 1 over the hidden length. With content of 1000 in a
    // view of 400, 600 are hidden; a part 150 below the middle changes y from 1 to 1 - 150 / 600 =
    // 0.75. Content that fits has nothing to scroll and would divide by zero or less. At an end
    // the clamp stops it, so the function returns false there.
    if (hidden.x > 0) position.x = std::clamp(position.x - way.x / hidden.x, 0.0f, 1.0f);
    if (hidden.y > 0) position.y = std::clamp(position.y - way.y / hidden.y, 0.0f, 1.0f);
    list.SetNormalizedPosition(position);
    return (content.AnchoredPosition() - before).Length() > 1;
}

}  // namespace Korrund::Sight
