// Which elements nobody sees, for the checks of screens.

#include <algorithm>
#include <cstdlib>

#include "Engine/Drawing/DrawList.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/Drawing.h"

namespace Corvane {

// Sorts the entries into groups without overlaps. When a whole group is left out of a picture, each change belongs to
// the one entry at that place.
std::vector<std::vector<DrawList::Entry*>> DrawList::Apart(const std::vector<Entry*>& entries) {
    std::vector<std::vector<Entry*>> groups;
    for (Entry* entry : entries) {
        const auto isFree = [entry](const std::vector<Entry*>& group) {
            return std::ranges::none_of(group, [&](const Entry* other) { return other->shown.Overlaps(entry->shown); });
        };
        const auto group = std::ranges::find_if(groups, isFree);
        (group == groups.end() ? groups.emplace_back() : *group).push_back(entry);
    }
    return groups;
}

// Removes the visible entries: those without which a pixel differs in a picture `shrinks` times smaller than the
// screen. Entries that are left out keep their place in the order, so that all pictures use the same draw calls.
void DrawList::RemoveSeen(std::vector<Entry*>& entries, int shrinks) {
    if (entries.empty()) return;
    const PixelRect screen = ToPixels({0, 0, screen_.x, screen_.y});
    const TexturePtr picture =
        Drawing::BorrowTarget(std::max(screen.width / shrinks, 1), std::max(screen.height / shrinks, 1), "Unseen");
    const auto draw = [&] {
        Draw(*picture, nullptr, screen, shrinks);
        std::vector<std::uint32_t> pixels(static_cast<std::size_t>(picture->Width() * picture->Height()));
        Device::Read(*picture, {0, 0, picture->Width(), picture->Height()},
                     reinterpret_cast<std::uint8_t*>(pixels.data()));
        return pixels;
    };
    const std::vector<std::uint32_t> whole = draw();
    for (const std::vector<Entry*>& group : Apart(entries)) {
        for (Entry* entry : group) entry->isLeftOut = true;
        const std::vector<std::uint32_t> without = draw();
        for (Entry* entry : group) {
            entry->isLeftOut = false;
            // A part of a small pixel at the screen's edge isn't in the picture.
            const PixelRect area = Common(Shrunk(Common(ToPixels(entry->shown), screen), shrinks),
                                          {0, 0, picture->Width(), picture->Height()});
            bool isSeen = false;
            for (int y = area.y; area.width > 0 && y < area.y + area.height && !isSeen; y++) {
                const int row = y * picture->Width() + area.x;
                isSeen = !std::equal(whole.begin() + row, whole.begin() + row + area.width, without.begin() + row);
            }
            if (isSeen) std::erase(entries, entry);
        }
    }
}

std::vector<const Drawable*> DrawList::Unseen(std::span<const Drawable* const> elements) {
    std::vector<Entry*> entries;
    for (const Drawable* element : elements)
        if (element->entry_ >= 0) entries.push_back(&entries_[static_cast<std::size_t>(element->entry_)]);
    // The small picture takes a sixteenth of the time, and finds nearly all visible entries.
    for (const int shrinks : {4, 1}) RemoveSeen(entries, shrinks);
    std::vector<const Drawable*> unseen;
    for (const Entry* entry : entries) unseen.push_back(entry->drawable);
    return unseen;
}

// A pixel is hidden when the element makes a clear difference there without those in front of it, and hardly any with
// them.
int DrawList::HiddenPixels(const Drawable& element, const std::function<bool(const SceneObject&)>& counts) {
    constexpr int clear = 120, hardlyAny = 4;  // of 255, more than most outlines; part of the difference
    if (element.entry_ < 0) return 0;
    Entry& entry = entries_[static_cast<std::size_t>(element.entry_)];
    std::vector<Entry*> inFront;
    for (auto rank = static_cast<std::size_t>(entry.rank) + 1; rank < order_.size(); rank++) {
        Entry& other = *order_[rank].entry;
        if (other.in.view == entry.in.view && other.shown.Overlaps(entry.shown) && counts(*other.object))
            inFront.push_back(&other);
    }
    const PixelRect screen = ToPixels({0, 0, screen_.x, screen_.y}), area = Common(ToPixels(entry.shown), screen);
    if (inFront.empty() || area.width <= 0 || area.height <= 0) return 0;

    const TexturePtr picture = Drawing::BorrowTarget(screen.width, screen.height, "Unseen");
    const auto draw = [&](bool isLeftOut) {
        entry.isLeftOut = isLeftOut;
        Draw(*picture, nullptr, area);
        std::vector<std::uint8_t> pixels(static_cast<std::size_t>(area.width * area.height) * 4);
        Device::Read(*picture, area, pixels.data());
        return pixels;
    };
    const auto differences = [&] {
        const std::vector<std::uint8_t> without = draw(true), with = draw(false);
        std::vector<int> most(with.size() / 4);
        for (std::size_t i = 0; i < with.size(); i++)
            most[i / 4] = std::max(most[i / 4], std::abs(with[i] - without[i]));
        return most;
    };
    const std::vector<int> now = differences();
    for (Entry* other : inFront) other->isLeftOut = true;
    const std::vector<int> alone = differences();
    for (Entry* other : inFront) other->isLeftOut = false;
    int hidden = 0;
    for (std::size_t i = 0; i < now.size(); i++) hidden += alone[i] > clear && now[i] < alone[i] / hardlyAny;
    return hidden;
}

}  // namespace Corvane
