#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Namespaces.h"

namespace Corvane {

// A phone's on-screen keyboard, with an input line of its own. Destroying it hides it.
class ScreenKeyboard {
public:
    enum class Status { Visible, Done, Canceled, LostFocus };

    virtual ~ScreenKeyboard() = default;
    virtual Status GetStatus() const = 0;
    virtual std::string Text() const = 0;

    // Set by a platform that has one. On this machine it stays empty: the player types into an InputField.
    inline static std::function<std::unique_ptr<ScreenKeyboard>(const std::string& text, int characterLimit)> Open;
};

}  // namespace Corvane
