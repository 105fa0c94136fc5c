/*
 * Makes a signed distance field from a bitmap. Two grids start with the squared distances to the
 * shape and to its background where a pixel's own coverage tells them, and `far` elsewhere. Spread
 * fills both in, columns first and rows next, and the difference of their roots is averaged over
 * blocks of 2 by 2 pixels into bytes.
 */
#include "Engine/Text/DistanceField.h"

#include <algorithm>
#include <cmath>

namespace Corvane {
namespace {

// Finite, because Meet subtracts such values and infinity minus infinity is no number.
constexpr float far = 1e12f;

// For each position of a line, the minimum of (distance² + value) over all positions: the lower envelope of parabolas.
class SquaredDistances {
public:
    explicit SquaredDistances(int length) : values_(length), tops_(length), borders_(length + 1) {}

    void Run(float* line, int length, int step) {
        // A copy, since the results overwrite the line that they are computed from.
        for (int i = 0; i < length; i++) values_[i] = line[i * step];
        int last = 0;
        tops_[0] = 0;
        borders_[0] = -far;
        borders_[1] = far;
        for (int i = 1; i < length; i++) {
            // A parabola is dropped when the new one gets lower before its own stretch has begun.
            // The first can't be dropped: Meet stays above -far, as it divides by at least 2.
            float border = Meet(tops_[last], i);
            while (border <= borders_[last]) border = Meet(tops_[--last], i);
            tops_[++last] = i;
            borders_[last] = border;
            borders_[last + 1] = far;
        }
        for (int i = 0, at = 0; i < length; i++) {
            while (borders_[at + 1] < static_cast<float>(i)) at++;
            const auto away = static_cast<float>(i - tops_[at]);
            // The values far, 0, far become 1, 0, 1.
            line[i * step] = away * away + values_[tops_[at]];
        }
    }

private:
    // Where the parabolas of a and b cross; b must be greater than a. With both values 0,
    // positions 0 and 2 give 4 / 4 = 1.
    float Meet(int a, int b) const {
        const auto x = static_cast<float>(a), y = static_cast<float>(b);
        return (values_[b] - values_[a] + y * y - x * x) / (2 * (y - x));
    }
    std::vector<float> values_;
    std::vector<int> tops_;
    std::vector<float> borders_;
};

void Spread(std::vector<float>& grid, int width, int height) {
    SquaredDistances distances(std::max(width, height));
    // Squared distances add up by axis: 4 down and 3 across make 16 + 9 = 25.
    for (int x = 0; x < width; x++) distances.Run(&grid[x], height, width);
    for (int y = 0; y < height; y++) distances.Run(&grid[y * width], width, 1);
}

}  // namespace

std::vector<std::uint8_t> MakeDistanceField(const std::vector<std::uint8_t>& coverage, int width, int height,
                                            float spread) {
    // A partly covered pixel contains the edge: its coverage gives the edge's distance from the pixel's middle.
    std::vector<float> outside(coverage.size()), inside(coverage.size());
    for (std::size_t i = 0; i < coverage.size(); i++) {
        const float away = 0.5f - static_cast<float>(coverage[i]) / 255;
        // Coverage 51 is 0.2, so the edge is 0.3 away: outside is 0.09 and inside 0.
        outside[i] = coverage[i] == 0 ? far : std::max(0.f, away) * std::max(0.f, away);
        inside[i] = coverage[i] == 255 ? far : std::max(0.f, -away) * std::max(0.f, -away);
    }
    Spread(outside, width, height);
    Spread(inside, width, height);

    const auto distance = [&](int x, int y) {
        const std::size_t i = static_cast<std::size_t>(y) * width + x;
        return std::sqrt(inside[i]) - std::sqrt(outside[i]);
    };
    std::vector<std::uint8_t> field(coverage.size() / 4);
    for (int y = 0; y < height / 2; y++)
        for (int x = 0; x < width / 2; x++) {
            const float sum = distance(2 * x, 2 * y) + distance(2 * x + 1, 2 * y) + distance(2 * x, 2 * y + 1) +
                              distance(2 * x + 1, 2 * y + 1);
            const float pixels = sum / 8;  // mean of four values at twice the resolution
            // The edge gives 128. With a spread of 4, 2 pixels inside give 127.5 + 63.75, stored
            // as 191.
            field[static_cast<std::size_t>(y) * (width / 2) + x] =
                static_cast<std::uint8_t>(std::clamp(127.5f + pixels * 127.5f / spread, 0.f, 255.f) + 0.5f);
        }
    return field;
}

}  // namespace Corvane
