#pragma once

#include <string>
#include <vector>

#include "Engine/SceneObject.h"
#include "base/Signal.h"

namespace Corvane {

// Draws labels at points of the world, above everything else, for one frame.
class TextDrawer : public Component {
public:
    void Draw(Vec3 position, const std::string& text, Color color, int size) {
        textToDraw_.push_back({position, text, color, size});
    }

    void Created();
    void Destroyed() { pass_.End(); }

private:
    struct DrawTextCommand {
        Vec3 position;
        std::string text;
        Color color;
        int size;  // of the letters, in pixels
    };
    void OnGUI();

    std::vector<DrawTextCommand> textToDraw_;
    Subscription pass_;
};

}  // namespace Corvane
