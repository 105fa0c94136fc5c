#pragma once

#include "Engine/Text/Label.h"

namespace Corvane {

// Shows what players wrote: names and messages. No tag in it means anything.
class UserInputText : public Label {
public:
    UserInputText() : Label(false) {}
};

}  // namespace Corvane
