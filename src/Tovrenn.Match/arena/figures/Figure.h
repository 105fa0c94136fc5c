#pragma once

#include "Tovrenn.Match/arena/figures/FigureLook.h"

namespace Corvane {
class SpriteAnimationPlayer;
}

namespace Korrund {

class MatchEntityScene;

// Makes its object the template of a unit, from a line of the roster (content/figures): <Figure figure="frog"/>.
//
//     the object    its view, UnitSprite and sounds
//       Main        the sprite player and the renderer; it stands up to the camera
//         Hit, Muzzle, Aura
//         Shot      a gun, with the Muzzle
//       Shadow
class Figure : public Component {
public:
    // Call it once, while the object is switched off. Throws an Error for a figure that the roster lacks.
    void Build(std::string_view name);
    const FigureLook& Look() const { return *look_; }
    MatchEntityScene& View() const { return *view_; }

    // Called by frames of its animations.
    void PlayStep();
    void PlayRemains();
    MESSAGES(PlayStep, PlayRemains)

private:
    MatchEntityScene& AddView();
    SpriteAnimationPlayer& AddPlayer(SceneObject& object, bool hasMuzzle);

    std::shared_ptr<const FigureLook> look_;
    Ref<MatchEntityScene> view_;
    Ref<UnitSprite> sprite_;
    Prefab remains_;
    SoundEventPtr step_;
    Subscription flinching_;
};

}  // namespace Korrund
