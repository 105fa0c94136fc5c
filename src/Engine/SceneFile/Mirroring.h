#pragma once

namespace Corvane {

class SceneObject;

// Left and right change places for languages that are read from the right, also in what is on the screen already.
// A component that places things by Fonts::RightToLeft() itself lists the message SidesChanged.
class Mirroring {
public:
    // For what has just been placed as the current language wants it.
    static void Follow(SceneObject& object);
    static void FollowAsArrow(SceneObject& object);  // it points to where one reads on

    static void ChangeSides();  // when reading begins on the other side than before
};

}  // namespace Corvane
