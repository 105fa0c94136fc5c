#pragma once

namespace Corvane {

class SceneObject;

// Exchanges left and right for languages that run from right to left, also on screens that are already open. A
// component that places things by Fonts::RightToLeft() itself lists the message SidesChanged.
class Mirroring {
public:
    // Registers an object that has just been placed for the current language.
    static void Follow(SceneObject& object);
    static void FollowAsArrow(SceneObject& object);  // the same for an arrow, which is mirrored itself

    static void ChangeSides();  // call it when the direction of reading has changed
};

}  // namespace Corvane
