#pragma once

#include <vector>

#include "Engine/Drawing/Device.h"

namespace Corvane {

// Where an element lies on the screen: the flat part of a Matrix, in pixels.
struct Placement {
    Vec2 x{1, 0}, y{0, 1}, origin;

    constexpr Vec2 Point(Vec2 p) const { return {x.x * p.x + y.x * p.y + origin.x, x.y * p.x + y.y * p.y + origin.y}; }
    Rect Bounds(const Rect& area) const;  // of the area's four corners
    float Scale() const;                  // pixels for one unit
    constexpr bool operator==(const Placement&) const = default;
};

// Gathers what is drawn in one go. A call ends only where texture, shader or clip change, and what doesn't overlap may
// change its order to share one.
class Batcher {
public:
    void Begin();
    void Add(const Painting& painting, const Placement& placement, float alpha, const PixelRect& clip,
             const Material* material);
    void Draw(const Texture& target, Vec2 space);

private:
    struct Batch {
        Device::Call call;
        std::vector<Rect> areas;  // what its pieces cover
        int first = -1, last = -1;
    };
    struct Item {
        const Painting* painting;
        const Painting::Piece* piece;
        Placement placement;
        float alpha;
        int next;  // of the same batch
    };

    Batch& Find(const Device::Call& wanted, const Rect& area);
    static void Copy(const Item& item, std::byte* to);

    std::vector<Batch> batches_;  // the first `used_` count; the others keep their memory
    std::size_t used_ = 0;
    std::vector<Item> items_;
    std::vector<std::byte> vertices_;
    std::vector<Device::Call> calls_;
};

}  // namespace Corvane
