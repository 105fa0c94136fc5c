#pragma once

#include <vector>

namespace Corvane {

// Where a piece of a page lies, from the upper left corner.
struct Place {
    int width = 0, height = 0;
    int page = 0, x = 0, y = 0;
};

struct PageSize {
    int width = 0, height = 0;
};

// Stands the pieces on shelves, the highest first, and begins a new page when one is full. Answers the pages' sizes.
std::vector<PageSize> PlaceOnShelves(std::vector<Place>& pieces);

}  // namespace Corvane
