#pragma once

#include <vector>

namespace Corvane {

// The position of a piece on a page, from the upper left corner.
struct Place {
    int width = 0, height = 0;
    int page = 0, x = 0, y = 0;
};

struct PageSize {
    int width = 0, height = 0;
};

// Places the pieces in rows, the highest first, and starts a new page when one is full. Returns the sizes of the pages.
std::vector<PageSize> PlaceOnShelves(std::vector<Place>& pieces);

}  // namespace Corvane
