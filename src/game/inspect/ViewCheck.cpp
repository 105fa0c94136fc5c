/*
 * Searches the views on the screen for faults a player would notice, such as cut texts, covered
 * buttons or ids in place of words, and throws an Error that lists them. CheckViews starts
 * LookTwice, which inspects the views that ViewsOnTop chooses, waits, and lets Lasting inspect
 * them again, so that only faults present both times are reported. An Inspection does its work in
 * its constructor: Look walks through each view and collects the graphics that should be visible,
 * and afterwards Drawing tells which of them really are. Every fault passes through Note, which
 * drops what the scene marks as meant.
 */
#include "game/inspect/ViewCheck.h"

#include <algorithm>
#include <cstdlib>
#include <set>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/BaseView.h"
#include "Corvane.Runtime/ui/Meant.h"
#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"
#include "base/Error.h"
#include "game/inspect/Sight.h"

namespace Korrund {
namespace {

// Allowed on each side when Holds compares areas, so rounding to pixels makes no fault.
constexpr float pixelsOfSlack = 1.5f;
constexpr float faintest = 0.05f;        // smallest opacity that is visible on every background
constexpr float hiddenPart = 0.02f;      // of the square around a letter: so much of a text may be hidden
constexpr double secondLookAfter = 0.1;  // seconds

// Kept from the first look to the second, over several frames. Lasting recognises a fault by
// object, flaw and area, and takes the words from the second look.
struct Finding {
    Ref<SceneObject> object;
    Flaw flaw;
    Rect area;
    std::string words;
};

bool Holds(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x - pixelsOfSlack && inner.Right() <= outer.Right() + pixelsOfSlack &&
           inner.y >= outer.y - pixelsOfSlack && inner.Top() <= outer.Top() + pixelsOfSlack;
}

// Narrower than Sight's idea of a control: something that merely handles taps or drags, without
// being a Selectable or an InputField, isn't checked as a button.
bool IsButton(const SceneObject& object) {
    return object.Get<Selectable>() || object.Get<InputField>();
}

bool IsDragged(const SceneObject& object) {
    const auto* draggable = object.GetInParents<Draggable>();
    return draggable && draggable->IsDragging();
}

// A background that takes taps is no button.
bool IsGround(const SceneObject& object) {
    return Holds(Sight::AreaOf(object), Sight::WholeScreen());
}

// True when the player can move it, in a list or on a pager.
bool Scrolls(const SceneObject& object) {
    // Asks from the parent on, because a ScrollArea moves its content and not itself.
    return object.Parent() && (object.Parent()->GetInParents<ScrollArea>() || object.GetInParents<ClanChat>());
}

// The id in a text that shows an id instead of words.
std::optional<std::string> IdIn(const std::string& text) {
    if (Localisation::WasMissed(text)) return text;
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
    // Looks at each run of letters, digits and underscores. In "Buy tower_7 now", only "tower_7"
    // is looked up: words without an underscore are skipped, as they may be ordinary ones.
    for (std::size_t from = 0; (from = text.find_first_of(letters, from)) != text.npos;) {
        const std::string word = text.substr(from, text.find_first_not_of(letters, from) - from);
        if (word.find('_') != word.npos && Localisation::WasMissed(word)) return word;
        from += word.size();
    }
    // "gui:yes", written as text="…" instead of loc="…".
    const std::size_t colon = text.find_first_not_of(letters.substr(0, 26));
    // Takes the text for an id if lower-case letters, a colon and at least one more letter, digit
    // or underscore make up all of it. "gui:yes" is one; "time: 5" isn't, because of the blank,
    // nor is "10:30", because nothing in lower case stands before the colon.
    const bool isRow = colon > 0 && colon != text.npos && text[colon] == ':' && colon + 1 < text.size() &&
                       text.find_first_not_of(letters, colon + 1) == text.npos;
    return isRow ? std::optional(text) : std::nullopt;
}

// The nearest panel behind the middle of a text: an object above it, or that object's "plate", as in buttons.
const SceneObject* PlateUnder(const SceneObject& label, Vec2 middle) {
    // Stops at a list, since what lies behind the whole list is no plate of a single text.
    for (const SceneObject* above = label.Parent(); above && !above->Get<ScrollArea>(); above = above->Parent()) {
        const SceneObject* plate = above;
        for (std::size_t i = 0; i < above->ChildCount(); i++)
            if (above->Child(i).Name() == "plate" && above->Child(i).IsActive()) plate = &above->Child(i);
        // A plate that doesn't lie behind the middle is passed over, and the search goes on
        // further up.
        if (plate->Get<Panel>() && Sight::AreaOf(*plate).Contains(middle)) return plate;
    }
    return nullptr;
}

// One look at the given views, complete once the constructor returns. The order matters: Look has
// to fill expected_ for all views before Drawing is asked about it, and LookForCover handles only
// texts that are at least partly drawn.
class Inspection {
public:
    std::vector<Finding> findings;

    explicit Inspection(const std::vector<SceneObject*>& views) {
        // view_ is set before each walk, because LookAtButton compares a cover with the view being
        // walked through.
        for (SceneObject* view : views) view_ = view, Look(*view);
        // Read once. If the variable is set, whatever its value, the checks that depend on drawn
        // pixels are left out, while the findings of Look remain.
        static const bool drawsNothing = std::getenv("GALLIUM_NOOP");
        if (drawsNothing) return;
        for (const Drawable* unseen : Drawing::Unseen(expected_)) {
            // Removed even if it isn't noted, so that LookForCover doesn't report the same text a
            // second time.
            std::erase(expected_, unseen);
            // The cast succeeds because Look puts nothing but Graphics into expected_.
            SceneObject& object = dynamic_cast<const Graphic*>(unseen)->Object();
            if (!IsUnderOther(object) && !IsUnderBarOrMessage(object))
                Note(object, Flaw::Unseen, "can't be seen: it isn't drawn, or lies under others");
        }
        for (const Drawable* seen : expected_)
            if (const auto* label = dynamic_cast<const Label*>(seen)) LookForCover(*label, views);
    }

private:
    void Look(SceneObject& object) {
        if (!object.IsActive()) return;
        // What is dragged or pressed is out of its usual place or shape for the moment, so it is
        // left out with everything below it.
        if (const auto* draggable = object.Get<Draggable>(); draggable && draggable->IsDragging()) return;
        if (const auto* pressed = object.Get<Selectable>();
            pressed && pressed->GetState() == Selectable::State::Pressed)
            return;
        const auto* graphic = object.Get<Graphic>();
        // A control may have no graphic of its own and is still checked as a button. If the
        // condition fails, only this object is skipped: its children may lie elsewhere and are
        // visited below.
        if ((graphic || IsButton(object)) && Sight::IsShown(object) && !(graphic && graphic->IsHidden()) &&
            Sight::AreaOf(object).Overlaps(Sight::ClipOf(object))) {
            if (auto* label = object.Get<Label>(); label && !label->ShownText().empty()) LookAt(*label);
            LookAtPicture(object);
            if (graphic && IsExpected(*graphic)) expected_.push_back(graphic);
            if (IsButton(object) && !IsGround(object)) LookAtButton(object);
        }
        for (std::size_t i = 0; i < object.ChildCount(); i++) Look(object.Child(i));
    }

    void LookAt(Label& label) {
        SceneObject& object = label.Object();
        const std::string quoted = "\"" + label.ShownText() + "\"";
        if (const auto id = IdIn(label.ShownText()))
            Note(object, Flaw::Id, "shows the id \"" + *id + "\", not its text");
        const TextPicture& picture = label.Picture();
        for (const TextPicture::Inline& within : picture.pictures)
            if (IsStandIn(within.sprite)) Note(object, Flaw::StandIn, "lacks the picture " + within.sprite->name);

        // A line is higher than its letters.
        const float room = std::min(label.Style().size * picture.scale * 0.35f, picture.bounds.height / 2);
        // `room` is taken off at the top and at the bottom. With size 40 and scale 1 it is 14, so
        // a line of 48 leaves 20 for the letters. Half the height is the limit, since the rest
        // would otherwise become negative.
        const Rect& lines = picture.bounds;
        const Rect letters = Sight::AreaOf(object, {lines.x, lines.y + room, lines.width, lines.height - 2 * room});
        const bool isClipped = !Holds(Sight::ClipOf(object), letters);
        // A text that a mask clips is no fault if the player can scroll to it. The edge of the
        // screen counts only for texts that no mask clips.
        if (picture.isCut || (isClipped ? !Scrolls(object) : !Holds(Sight::WholeScreen(), letters)))
            Note(object, Flaw::Cut, quoted + " is cut off");
        const SceneObject* plate = PlateUnder(object, Sight::AreaOf(object).Center());
        if (plate && !Holds(Sight::AreaOf(*plate), letters))
            Note(object, Flaw::Overflow, quoted + " leaves its plate, " + plate->Name());
    }

    // True for texts and pictures that must be visible: they aren't empty, transparent, clipped or exempt from the
    // check.
    static bool IsExpected(const Graphic& graphic) {
        const SceneObject& object = graphic.Object();
        const auto* label = object.Get<Label>();
        const auto* image = object.Get<Image>();
        const auto* raw = object.Get<RawImage>();
        const bool isFilled = (label && label->ShownText().find_first_not_of(" \n") != std::string::npos) ||
                              (image && image->GetSprite() && image->FillAmount() > 0) || (raw && raw->GetTexture());
        const Rect area = Sight::AreaOf(object);
        // A meant flaw is tested here as well as in Note, because leaving the graphic out of
        // expected_ also spares it the search for covers. Both opacities multiply: 0.2 in a group
        // of 0.2 gives 0.04, which is too faint to be expected.
        return isFilled && graphic.IsActive() && !Meant::Is(object, Flaw::Unseen) &&
               std::min(area.width, area.height) >= 1 && Holds(Sight::ClipOf(object), area) &&
               Sight::WholeScreen().Contains(area.Center()) &&
               graphic.GetColor().a * CanvasGroup::Of(object).alpha > faintest;
    }

    // True when another control covers the object's middle: a list may scroll below a bar, and a selected card covers
    // its neighbours.
    static bool IsUnderOther(const SceneObject& object) {
        const SceneObject* front = Pointers::FindHit(Sight::AreaOf(object).Center()).object.Get();
        // Objects below the same parent belong together: the plate of a button, hit in front of
        // its label, is no other control.
        return front && front->Parent() && !object.IsAtOrBelow(*front->Parent()) && !front->IsAtOrBelow(object);
    }

    // The same for pictures that take no taps: a list may scroll below a bar, and a message or the blurred picture
    // behind a popup may cover everything.
    static bool IsUnderBarOrMessage(const SceneObject& object) {
        const Vec2 middle = Sight::AreaOf(object).Center();
        const ScrollArea* list = Sight::ListOf(object);
        // Neither can be null: the walk starts at the canvas of a view, and expected_ holds only
        // objects with a Graphic.
        const int order = object.GetInParents<Canvas>()->Order(), depth = object.Get<Graphic>()->Depth();
        const auto covers = [&](const Graphic* other) {
            const SceneObject& over = other->Object();
            // A canvas of higher order lies in front, whatever the depth. Within a list, a graphic
            // of greater depth that isn't in the same list counts as a bar.
            const bool isOther = over.GetInParents<Canvas>() && over.GetInParents<Canvas>()->Order() > order;
            const bool isBar = list && other->Depth() > depth && Sight::ListOf(over) != list;
            return (isOther || isBar) && other->GetColor().a > faintest &&
                   (over.Get<Image>() || over.Get<RawImage>() || over.Get<Panel>()) && Sight::IsShown(over) &&
                   Sight::AreaOf(over).Contains(middle);
        };
        // Searches all active roots and not only the inspected views, because a message may belong
        // to a view that isn't among them.
        return std::ranges::any_of(Sight::Roots(), [&](const SceneObject* root) {
            return std::ranges::any_of(root->GetAllInChildren<Graphic>(), covers);
        });
    }

    // Other views may cover a text, a list may scroll it under a bar, and a scene may mark a cover as meant.
    void LookForCover(const Label& label, const std::vector<SceneObject*>& views) {
        SceneObject& object = label.Object();
        // Always finds one, as every expected label was reached from one of these views.
        const auto view = std::ranges::find_if(views, [&](const auto* one) { return object.IsAtOrBelow(*one); });
        const SceneObject* cover = nullptr;
        // The callback decides which objects count as covers, and remembers the last one that did
        // for the message.
        const int hidden = Drawing::HiddenPixels(label, [&](const SceneObject& other) {
            const bool counts = other.IsAtOrBelow(**view) && Sight::ListOf(other) == Sight::ListOf(object) &&
                                !IsDragged(other) && !Meant::Is(other, Flaw::Unseen);
            if (counts) cover = &other;
            return counts;
        });
        // The height of the text's size in pixels of the screen. At 50, the square around a letter
        // has 2500 pixels, so up to 50 of them may be hidden without a fault.
        const float letter = Sight::AreaOf(object, {0, 0, 1, label.Style().size}).height;
        if (static_cast<float>(hidden) > letter * letter * hiddenPart && !IsUnderOther(object))
            Note(object, Flaw::Unseen, "\"" + label.ShownText() + "\" lies partly under " + Sight::PathOf(*cover));
    }

    static bool IsStandIn(const SpritePtr& sprite) { return sprite && sprite->texture && sprite->texture->isStandIn; }

    void LookAtPicture(SceneObject& object) {
        if (const auto* image = object.Get<Image>(); image && image->IsActive() && IsStandIn(image->GetSprite()))
            Note(object, Flaw::StandIn, "lacks the picture " + image->GetSprite()->name);
        if (const auto* raw = object.Get<RawImage>(); raw && raw->GetTexture() && raw->GetTexture()->isStandIn)
            Note(object, Flaw::StandIn, "lacks the picture " + raw->GetTexture()->Name());
    }

    void LookAtButton(SceneObject& button) {
        const Rect area = Sight::AreaOf(button);
        // A button that a mask cuts, even partly, isn't judged: it may be halfway out of its list.
        if (!Holds(Sight::ClipOf(button), area)) return;
        if (!Holds(Sight::WholeScreen(), area)) return Note(button, Flaw::Offscreen, "is off the screen");
        // What is hit may be a mere picture or label, so the search climbs to the button it
        // belongs to. Without such a button, nothing is reported here.
        SceneObject* cover = Pointers::FindHit(area.Center()).object.Get();
        while (cover && !IsButton(*cover)) cover = cover->Parent();
        // A button's own parts don't cover it, and neither does a larger control that contains it.
        if (!cover || cover->IsAtOrBelow(button) || button.IsAtOrBelow(*cover) || IsGround(*cover)) return;
        // Other views may cover a button, and a list may scroll it under a bar.
        if (!cover->IsAtOrBelow(*view_) || Sight::ListOf(*cover) != Sight::ListOf(button)) return;
        if (IsDragged(*cover)) return;
        Note(button, Flaw::Covered, "lies under " + Sight::PathOf(*cover));
    }

    // Stores the area as it is now, from which Lasting sees whether the object has moved since.
    void Note(SceneObject& object, Flaw flaw, const std::string& words) {
        if (!Meant::Is(object, flaw)) findings.push_back({&object, flaw, Sight::AreaOf(object), words});
    }

    SceneObject* view_ = nullptr;
    std::vector<const Drawable*> expected_;
};

// Chooses the outermost canvases that are shown on the screen itself: those placed in the world or
// drawn by a camera into a target are left out.
std::vector<SceneObject*> ViewsOnTop() {
    std::vector<SceneObject*> views;
    Canvas* top = nullptr;
    for (const SceneObject* root : Sight::Roots())
        for (Canvas* canvas : root->GetAllInChildren<Canvas>()) {
            SceneObject& view = canvas->Object();
            if (canvas->Parent() || canvas->mode == Canvas::Mode::World || !Sight::IsShown(view)) continue;
            if (const Camera* camera = canvas->EventCamera(); camera && camera->target) continue;
            if (!Sight::IsBlocked(view)) views.push_back(&view);
            // With equal orders, the later canvas counts as the top one.
            if (view.Get<BaseView>() && (!top || canvas->Order() >= top->Order())) top = canvas;
        }
    // Blocked views are left out, as a popup usually lies over them, but the top one is inspected
    // even then. It can't be in the list twice, because the loop adds only views that aren't
    // blocked.
    if (top && Sight::IsBlocked(top->Object())) views.push_back(&top->Object());
    return views;
}

// Returns a line for each fault that still exists and hasn't moved.
std::string Lasting(const std::vector<Finding>& first) {
    std::set<std::string> lines;  // a set, because the rows of a list have the same faults
    // Inspects afresh, so a fault that has appeared since the first look isn't reported, and
    // neither is one that has gone.
    for (const Finding& now : Inspection(ViewsOnTop()).findings) {
        // A missing text or picture is wrong wherever the object is. The other flaws depend on the
        // place, so they count only if the area is exactly the same: a card that still slides in
        // may be cut for a moment.
        const bool isOfPlace = now.flaw != Flaw::Id && now.flaw != Flaw::StandIn;
        const auto stayed = [&](const Finding& before) {
            return before.object == now.object && before.flaw == now.flaw && (!isOfPlace || before.area == now.area);
        };
        if (std::ranges::any_of(first, stayed))
            lines.insert(Sight::PathOf(*now.object) + " " + now.words + " (" + std::string(Meant::Word(now.flaw)) +
                         ")");
    }
    std::string all;
    for (const std::string& line : lines) all += "\n    " + line;
    return all;
}

Routine LookTwice() {
    const GlyphAtlas::AtOnce letters;  // also those that are shown for the first time
    co_await EndOfFrame();             // layout is finished then
    // Keeps only the findings; the Inspection itself, with its pointers to drawables, is gone
    // before the wait.
    const std::vector<Finding> first = Inspection(ViewsOnTop()).findings;
    if (first.empty()) co_return;
    // Gives movements time to go on, so that a passing fault differs at the second look. A screen
    // without findings ends above and costs no wait.
    co_await RealSeconds(secondLookAfter);
    // The wait may end in the middle of a frame, and the second look needs a finished layout just
    // like the first.
    co_await EndOfFrame();
    const std::string faults = Lasting(first);
    if (!faults.empty()) throw Error("the screen has faults; a scene marks what is meant so with meant=\"…\"" + faults);
}

}  // namespace

// Faults come as an Error from within the routine, so the caller has to let it run to its end to
// learn of them.
Routine CheckViews() {
    return LookTwice();
}

}  // namespace Korrund
