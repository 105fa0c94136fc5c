#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Tovrenn.Content/PendingLoads.h"
#include "base/Geometry.h"

namespace Korrund {

class MatchEntity;

// The pages of GalleryFigures that repeat every effect, in a match of their own.
class GalleryEffects : public Component {
public:
    static constexpr std::size_t PageCount = 4;

    // Positions are in pixels of the designed screen, from its upper left corner.
    struct Sheet {
        std::function<Vec3(Vec2)> toWorld;
        std::function<void(const std::string&, Vec2)> say;
    };
    std::string Open(std::size_t page, Sheet sheet);  // returns the page's title

    void Update();
    void Disabled();

private:
    void ShowSkills(bool ofAreas);
    void ShowBuffs();
    void ShowDeployments();
    MatchEntity& Put(const std::string& assetId, int side, Vec2 at);

    Sheet sheet_;
    std::vector<std::function<void()>> repeated_;
    PendingLoads loads_;
    double nextRound_ = 0;
};

}  // namespace Korrund
