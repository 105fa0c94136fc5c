#pragma once

#include <array>
#include <vector>

#include "Engine/Drawing/Device.h"

namespace Corvane {

// An element's transformation on the screen: the flat part of a Matrix, in pixels.
struct ScreenPlace {
    Vec2 x{1, 0}, y{0, 1}, origin;

    constexpr Vec2 Point(Vec2 p) const { return {x.x * p.x + y.x * p.y + origin.x, x.y * p.x + y.y * p.y + origin.y}; }
    Rect Bounds(const Rect& area) const;  // of the area's four corners
    float Scale() const;                  // pixels for one unit
    constexpr bool operator==(const ScreenPlace&) const = default;
};

// Gathers elements into draw calls. A call ends only where texture, shader or clip change, and elements that don't
// overlap may change their order to share a call. In the world a call has several textures.
class Batcher {
public:
    // The pointers must stay valid until Draw().
    struct Element {
        const Painting* painting;
        const Material* material;
        const ScreenPlace* place;
        float alpha;
        PixelRect clip;
        // set for what renderers painted, else null
        const Matrix* toWorld;
        const Matrix* toPixels;
        const std::array<Vec4, 3>* values;
        Color color;
        Rect shown;              // pixels
        bool isLeftOut = false;  // keeps its place in the order, but isn't drawn
    };

    void Begin();
    void Add(const Element& element);
    void Draw(const Texture& target, Vec2 space);

private:
    struct Batch {
        Device::Call call;
        std::vector<Rect> areas;  // the areas that its pieces cover
        Rect bounds;              // of them all
        int first = -1, last = -1;

        bool Covers(const Rect& area, std::size_t mostLooks) const;
    };
    struct Item {
        const Painting::Piece* piece;
        int element;
        int page;  // index among the textures of its call
        int next;  // index of the batch's next piece
    };

    Batch& Find(const Device::Call& wanted, const Rect& area);
    void Copy(const Item& item, std::byte* to) const;

    std::vector<Batch> batches_;  // the first `used_` count; the others keep their memory
    std::size_t used_ = 0;
    std::vector<Element> elements_;
    std::vector<Item> items_;
    std::vector<std::byte> vertices_;
    std::vector<Device::Call> calls_;
};

}  // namespace Corvane
