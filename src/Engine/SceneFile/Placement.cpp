/*
 * Translates the placement attributes of an element into pivot, anchors and offsets. Set collects
 * the texts in any order, and Apply works them out together, since the meaning of one length
 * depends on which others are given. Each axis is a Line that Span solves by the same rules.
 */
#include "Engine/SceneFile/Placement.h"

#include <charconv>
#include <string>
#include <utility>

#include "Engine/Layout/LayoutElement.h"
#include "Engine/SceneFile/Element.h"
#include "base/Error.h"

namespace Corvane {

// A length is a sum of shares of the parent and units: "100%-20" gives part 1 and units -20, and
// an empty text gives zero.
Placement::Length Placement::Read(std::string_view text) {
    Length length;
    const char* at = text.data();
    const char* end = at + text.size();
    while (at != end) {
        // from_chars() takes a minus sign but no plus.
        if (*at == '+') at++;
        float number = 0;
        const auto [stopped, error] = std::from_chars(at, end, number);
        if (error != std::errc()) throw Error("\"" + std::string(text) + "\" is no length");
        if (stopped != end && *stopped == '%') {
            length.part += number / 100;
            at = stopped + 1;
        } else {
            length.units += number;
            at = stopped;
        }
        // Further terms need a sign, so "10 20" and "50%10" are refused.
        if (at != end && *at != '+' && *at != '-') throw Error("\"" + std::string(text) + "\" is no length");
    }
    return length;
}

// Returns false for a name that is no placement attribute and changes nothing then; a known name
// with unusable text throws.
bool Placement::Set(std::string_view name, std::string_view text) {
    if (name == "pivot") {
        if (!FromText(text, pivot_.emplace())) throw Error("needs two numbers");
        return true;
    }
    if (name == "position" || name == "angles" || name == "stretch") {
        std::optional<Vec3>& value = name == "position" ? position_ : name == "angles" ? angles_ : stretch_;
        if (!FromText(text, value.emplace())) throw Error("needs three numbers");
        return true;
    }
    std::optional<Length>* length = name == "left"     ? &across_.low
                                    : name == "right"  ? &across_.high
                                    : name == "width"  ? &across_.size
                                    : name == "x"      ? &across_.middle
                                    : name == "bottom" ? &up_.low
                                    : name == "top"    ? &up_.high
                                    : name == "height" ? &up_.size
                                    : name == "y"      ? &up_.middle
                                                       : nullptr;
    if (!length) return false;
    *length = Read(text);
    return true;
}

void Placement::Line::Span(float& anchorLow, float& anchorHigh, float& offsetLow, float& offsetHigh) const {
    // Without a size the object stretches between its edges, a missing one counting as the
    // parent's: left 10 and right 25% give anchors 0 to 0.75 and offsets 10 and 0.
    if (!size) {
        anchorLow = low ? low->part : 0;
        offsetLow = low ? low->units : 0;
        anchorHigh = high ? 1 - high->part : 1;
        offsetHigh = high ? -high->units : 0;
        return;
    }
    // With a size one reference is enough: the low edge wins over the high one, and the middle
    // counts only without both.
    if (low) {
        anchorLow = low->part;
        offsetLow = low->units;
    } else if (high) {
        anchorLow = 1 - high->part - size->part;
        // Right 10 with width 100 gives both anchors 1 and offsets -110 and -10.
        offsetLow = -high->units - size->units;
    } else {
        // The middle is measured from the parent's centre: x 20 with width 100 gives both anchors
        // 0.5 and offsets -30 and 70.
        const Length from = middle.value_or(Length());
        anchorLow = 0.5f + from.part - size->part / 2;
        offsetLow = from.units - size->units / 2;
    }
    anchorHigh = anchorLow + size->part;
    offsetHigh = offsetLow + size->units;
}

// For elements that take their size from their content.
void Placement::Line::Fit(float& pivot) {
    // A size that is given, or follows from both edges, is kept. Otherwise it starts at zero and
    // the pivot goes to the given edge, or the centre, so that the content's size extends from
    // there.
    if (size || (low && high)) return;
    size = Length();
    pivot = low ? 0 : high ? 1 : 0.5f;
}

void Placement::Apply(SceneObject& object, bool mirrored) const {
    // Copies, because Fit() changes them and one Placement can be applied to several objects.
    Line across = across_, up = up_;
    Vec2 pivot{0.5f, 0.5f};
    // The fitter must already be on the object, or its axes stretch like any other.
    if (const auto* fitter = object.Get<ContentFitter>()) {
        if (fitter->horizontal != ContentFit::Free) across.Fit(pivot.x);
        if (fitter->vertical != ContentFit::Free) up.Fit(pivot.y);
    }
    if (pivot_) pivot = *pivot_;
    Vec2 anchorMin, anchorMax, offsetMin, offsetMax;
    across.Span(anchorMin.x, anchorMax.x, offsetMin.x, offsetMax.x);
    up.Span(anchorMin.y, anchorMax.y, offsetMin.y, offsetMax.y);
    if (mirrored) {
        pivot.x = 1 - pivot.x;
        // exchange() stores the new high side and hands back the old one for the low side: offsets
        // 10 and 110 become -110 and -10.
        anchorMin.x = 1 - std::exchange(anchorMax.x, 1 - anchorMin.x);
        offsetMin.x = -std::exchange(offsetMax.x, -offsetMin.x);
    }
    Transform& place = object.Place();
    place.SetPivot(pivot);
    place.SetAnchors(anchorMin, anchorMax);
    place.SetOffsets(offsetMin, offsetMax);
    // These three are passed on as written, even when mirrored.
    if (position_) place.SetLocalPosition(*position_);
    if (angles_) place.SetLocalRotation(Rotation::FromAngles(*angles_));
    if (stretch_) place.SetLocalScale(*stretch_);
}

}  // namespace Corvane
