#pragma once

#include <string>

#include "Engine/SceneObject.h"

namespace Korrund {

// Small behaviours that test scenes and decorations carry.

class ChangeScene : public Corvane::Component {
public:
    void GoToScene(std::string name);  // in place of all that are open; for buttons
    MESSAGES(GoToScene)
};

class MoveItem : public Corvane::Component {
public:
    Corvane::Vec2 speed;  // world units a second
    void Update();        // keeps it at z = 0
};

class Rotate : public Corvane::Component {
public:
    Corvane::Vec3 rotationSpeed;  // degrees a second, around its own axes
    void Update();
};

// Fills the label on its object with the client's version, as soon as that is known.
class SetVersion : public Corvane::Component {
public:
    void Update();
};

}  // namespace Korrund
