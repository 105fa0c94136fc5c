#pragma once

#include <string_view>

namespace Corvane {

// The simple name of a type: no namespace, no enclosing class. TypeName<Korrund::LoginState>() is "LoginState".
template <class T>
constexpr std::string_view TypeName() {
    constexpr std::string_view marker = "T = ";
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find(marker) + marker.size());
    text = text.substr(0, text.find_first_of(";]"));
    const std::size_t arguments = text.find('<');
    const std::size_t colon = text.substr(0, arguments).rfind("::");
    if (colon != std::string_view::npos) text.remove_prefix(colon + 2);
    return text;
}

}  // namespace Corvane
