#pragma once

#include <string>
#include <string_view>

#include "Corvane.Runtime/state/StateMachine.h"
#include "base/Enum.h"

namespace Corvane {

// A machine over the values of an ENUM. They are named "Button.pressed" with the prefix "Button", "pressed" without.
template <NamedEnum E>
class EnumStateMachine : public StateMachine<E> {
public:
    EnumStateMachine(std::string_view prefix, bool notifyWhenSameState, E initialState)
        : StateMachine<E>(notifyWhenSameState, initialState) {
        const bool blank = prefix.find_first_not_of(" \t\r\n") == std::string_view::npos;
        const std::string before = blank ? "" : std::string(prefix) + ".";
        for (const EnumEntry& entry : EnumEntries(E{}))
            this->NameState(static_cast<E>(entry.value), before + std::string(entry.name));
    }
};

}  // namespace Corvane
