#pragma once

#include <string>

#include "Engine/SceneObject.h"

namespace Korrund {

// Small behaviours used in test scenes and decorations.

class ChangeScene : public Component {
public:
    void GoToScene(std::string name);  // replaces all open scenes; for buttons
    MESSAGES(GoToScene)
};

class MoveItem : public Component {
public:
    Vec2 speed;     // world units a second
    void Update();  // moves the object and sets z to 0
};

class Rotate : public Component {
public:
    Vec3 rotationSpeed;  // degrees a second, around its own axes
    void Update();
};

// Shows the client's version in the label on its object, as soon as it is known.
class SetVersion : public Component {
public:
    void Update();
};

}  // namespace Korrund
