#include "Engine/Drawing/Sprite.h"

#include <algorithm>

namespace Corvane {
namespace {

constexpr int pageSize = 2048, largestPacked = 512;
constexpr int gap = 2;  // pixels between neighbours, so that filtering doesn't mix them

// Fills a page from the bottom up: the skyline is the upper edge of what is taken, in steps from left to right.
class Page {
public:
    Page() { skyline_.push_back({0, 0, pageSize}); }

    // The lower left corner of the lowest free place of that size.
    bool Place(int width, int height, int& x, int& y) {
        std::size_t best = skyline_.size();
        y = pageSize;
        for (std::size_t i = 0; i < skyline_.size(); i++) {
            const int top = Height(i, width);
            if (top + height <= pageSize && top < y) best = i, y = top;
        }
        if (best == skyline_.size()) return false;
        x = skyline_[best].x;
        Raise(best, {x, y + height, width});
        return true;
    }

    std::weak_ptr<Texture> texture;

private:
    struct Step {
        int x, y, width;
    };

    // The lowest height at which a piece of that width fits when it starts at that step.
    int Height(std::size_t step, int width) const {
        if (skyline_[step].x + width > pageSize) return pageSize;
        int top = 0;
        for (int left = width; left > 0; left -= skyline_[step++].width) top = std::max(top, skyline_[step].y);
        return top;
    }
    void Raise(std::size_t at, Step step) {
        skyline_.insert(skyline_.begin() + static_cast<std::ptrdiff_t>(at), step);
        for (std::size_t next = at + 1; next < skyline_.size();) {
            const int covered = step.x + step.width - skyline_[next].x;
            if (covered <= 0) break;
            if (covered < skyline_[next].width) {
                skyline_[next].x += covered;
                skyline_[next].width -= covered;
                break;
            }
            skyline_.erase(skyline_.begin() + static_cast<std::ptrdiff_t>(next));
        }
    }

    std::vector<Step> skyline_;
};

struct {
    std::vector<Page> pages;
} atlas;

TexturePtr PackIntoPage(const Picture& picture, int& x, int& y) {
    std::erase_if(atlas.pages, [](const Page& page) { return page.texture.expired(); });
    const int width = picture.width + gap, height = picture.height + gap;
    TexturePtr texture;
    for (Page& page : atlas.pages)
        if (page.Place(width, height, x, y)) {
            texture = page.texture.lock();
            break;
        }
    if (!texture) {
        texture = std::make_shared<Texture>(Texture::Kind::Color, pageSize, pageSize, "atlas");
        Page& page = atlas.pages.emplace_back();
        page.texture = texture;
        page.Place(width, height, x, y);
    }
    texture->Write(x, y, picture.width, picture.height, picture.pixels);
    return texture;
}

}  // namespace

SpritePtr MakeSprite(const Picture& picture, std::string name, Sprite::Border border, Vec2 pivot) {
    auto sprite = std::make_shared<Sprite>();
    sprite->size = {static_cast<float>(picture.width), static_cast<float>(picture.height)};
    sprite->border = border;
    sprite->pivot = pivot;
    if (picture.isStandIn || std::max(picture.width, picture.height) > largestPacked) {
        sprite->texture = MakeTexture(picture, name);
    } else {
        int x = 0, y = 0;
        sprite->texture = PackIntoPage(picture, x, y);
        sprite->uv = {static_cast<float>(x) / pageSize, static_cast<float>(y) / pageSize, sprite->size.x / pageSize,
                      sprite->size.y / pageSize};
    }
    sprite->name = std::move(name);
    return sprite;
}

}  // namespace Corvane
