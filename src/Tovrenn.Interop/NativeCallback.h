#pragma once

#include <cstring>
#include <exception>
#include <string>
#include <string_view>
#include <type_traits>

#include "Tovrenn.Interop/Native.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Korrund {

namespace detail {

// Converts an argument of the library for our function. Records, numbers and pointers pass unchanged.
template <class T>
struct Argument {
    using Native = T;
    static T In(T value) { return value; }
};
template <>
struct Argument<bool> {
    using Native = DllFlag;
    static bool In(DllFlag flag) { return flag != 0; }
};
template <>
struct Argument<std::string> {
    using Native = const char*;
    static std::string In(const char* text) { return TextOf(text); }
};
template <>
struct Argument<std::string_view> {
    using Native = const char*;
    static std::string_view In(const char* text) { return text ? text : ""; }
};

// Converts the result of our function for the library, which frees texts.
inline DllFlag Answer(bool flag) {
    return flag;
}
inline char* Answer(const std::string& text) {
    return strdup(text.c_str());
}

template <auto Function, class Result, class... Args>
auto Guarded(typename Argument<std::remove_cvref_t<Args>>::Native... args) noexcept {
    try {
        if constexpr (std::is_void_v<Result>)
            return Function(Argument<std::remove_cvref_t<Args>>::In(args)...);
        else
            return Answer(Function(Argument<std::remove_cvref_t<Args>>::In(args)...));
    } catch (const std::exception& error) {
        DebugLogger::LogException(error);
    } catch (...) {
        DebugLogger::LogException(Error("a native callback threw an object that isn't an exception"));
    }
    if constexpr (!std::is_void_v<Result>) return Answer(Result());
}

template <auto Function, class Result, class... Args>
constexpr auto MakeCallback(Result (*)(Args...)) {
    return &Guarded<Function, Result, Args...>;
}

}  // namespace detail

// Wraps a static function so that the library can call it: NATIVE(SetErrorFunction)(NativeCallback<&OnError>). A text
// arrives as a copy, or as a string_view that is valid during the call only; a flag as a bool. Exceptions go to the
// exception sink, and the library gets false or an empty text.
template <auto Function>
inline constexpr auto NativeCallback = detail::MakeCallback<Function>(Function);

}  // namespace Korrund
