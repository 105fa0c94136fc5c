#pragma once

#include "Engine/Component.h"
#include "Engine/DeveloperGui/Gui.h"
#include "Engine/Screen.h"

namespace Corvane {

// Base of developers' screens whose buttons are large enough for fingers.
class BaseTestUI : public Component {
protected:
    // In a Gui::Window. True in the frame in which it is tapped.
    bool Button(const std::string& label) const {
        return Gui::Button(label, static_cast<float>(Screen::Height()) / 15);
    }
};

}  // namespace Corvane
