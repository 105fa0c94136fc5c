#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

#include "base/Namespaces.h"

namespace Corvane {

namespace detail {

constexpr std::string_view SimpleName(std::string_view name) {
    const std::size_t colon = name.substr(0, name.find('<')).rfind("::");
    return colon == std::string_view::npos ? name : name.substr(colon + 2);
}

}  // namespace detail

// The simple name of a type: no namespace, no enclosing class. TypeName<Korrund::LoginState>() is "LoginState".
template <class T>
constexpr std::string_view TypeName() {
    constexpr std::string_view marker = "T = ";
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find(marker) + marker.size());
    return detail::SimpleName(text.substr(0, text.find_first_of(";]")));
}

// The name of an object's class at run time: TypeName(typeid(state)).
std::string TypeName(const std::type_info& type);
std::string FullTypeName(const std::type_info& type);  // with its namespace

}  // namespace Corvane
