/*
 * Turns a message's argument into the number or text that CallMessage() hands to the method.
 */
#include "Engine/Messages.h"

#include "base/Value.h"

namespace Corvane::detail {

// A text isn't parsed: "5" gives 0.
double NumberOf(const Value& value) {
    const auto number = [](const auto& held) -> double {
        if constexpr (std::is_arithmetic_v<std::decay_t<decltype(held)>>) return static_cast<double>(held);
        return 0;
    };
    return std::visit(number, static_cast<const Value::variant&>(value));
}

// A number isn't formatted: it gives an empty text.
std::string TextOf(const Value& value) {
    const std::string* text = std::get_if<std::string>(&value);
    return text ? *text : std::string();
}

}  // namespace Corvane::detail
