#pragma once

#include "Engine/Text/Label.h"

namespace Corvane {

// Shows names and messages of players. Tags in them aren't interpreted.
class UserInputText : public Label {
public:
    UserInputText() : Label(false) {}
};

}  // namespace Corvane
