#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

namespace Corvane {

// Where the pictures are that the build has drawn: content/pictures/index.json, written by the content builder.
struct PictureIndex {
    struct Page {
        std::string file;    // a PNG beside the index
        std::string digest;  // digest of all sources of the texture; empty when one of them failed
        int width = 0, height = 0;
        FIELDS(Page, file, digest, width, height)
    };
    struct Entry {
        std::string name;
        int page = 0;
        int x = 0, y = 0, width = 0, height = 0;                  // pixels, from the upper left corner
        float pivotX = 0.5f, pivotY = 0.5f, pixelsPerUnit = 100;  // as in a Sprite
        FIELDS(Entry, name, page, x, y, width, height, pivotX, pivotY, pixelsPerUnit)
    };
    std::vector<Page> pages;
    std::vector<Entry> pictures;  // by name
    FIELDS(PictureIndex, pages, pictures)
};

}  // namespace Corvane
