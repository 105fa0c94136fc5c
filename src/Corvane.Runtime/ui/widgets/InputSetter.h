#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// A number between two buttons, one for more and one for less.
class InputSetter : public Component {
public:
    int increaseValue = 1, min = 0, max = 10;
    Ref<Label> text;
    Ref<Button> btnMore, btnLess;
    PARTS(text, btnMore, btnLess)

    void More() { SetValue(value_ + increaseValue); }
    void Less() { SetValue(value_ - increaseValue); }
    void SetValue(int value);
    int GetValue() const { return value_; }
    void Refresh();
    std::string Format() const;

    void Created();
    void Enabled() { Refresh(); }

private:
    int value_ = 0;
    Subscriptions clicks_;
};

}  // namespace Corvane
