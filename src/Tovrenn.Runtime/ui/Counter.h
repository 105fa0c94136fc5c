#pragma once

#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Korrund {

// Counts down to 0, a second a number, and is gone then. Each number sets the animator's trigger "count".
class Counter : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> text;
    PARTS(text)

    int count = 10;  // the first number, when it is switched on

    void Enabled();

private:
    Corvane::Routine Run();
};

}  // namespace Korrund
