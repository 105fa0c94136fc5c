#include "content/Shelves.h"

#include <algorithm>

namespace Corvane {

std::vector<PageSize> PlaceOnShelves(std::vector<Place>& pieces) {
    constexpr int longestSide = 2048;  // maximum texture size that all phones support
    constexpr int gap = 4;             // in pixels; keeps neighbours separate in scaled-down copies of the page
    std::vector<Place*> order;
    for (Place& piece : pieces) order.push_back(&piece);
    std::stable_sort(order.begin(), order.end(), [](auto* a, auto* b) { return a->height > b->height; });

    std::vector<PageSize> pages(1);
    int x = 0, y = 0, shelf = 0;  // next free position, and the height of its shelf
    for (Place* piece : order) {
        if (x + piece->width > longestSide) x = 0, y += shelf + gap, shelf = 0;
        if (y > 0 && y + piece->height > longestSide) {
            pages.emplace_back();
            x = y = shelf = 0;
        }
        piece->page = static_cast<int>(pages.size()) - 1;
        piece->x = x;
        piece->y = y;
        pages.back().width = std::max(pages.back().width, x + piece->width);
        pages.back().height = std::max(pages.back().height, y + piece->height);
        shelf = std::max(shelf, piece->height);
        x += piece->width + gap;
    }
    return pages;
}

}  // namespace Corvane
