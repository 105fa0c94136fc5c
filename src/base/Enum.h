#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <type_traits>

#include "base/ForEach.h"
#include "base/Namespaces.h"

namespace Corvane {

struct EnumEntry {
    std::string_view name;
    std::int64_t value;
};

namespace detail {

// Lets the list "A, B = 5" be read twice: as enumerators, and here with the assignments ignored.
struct EnumValue {
    template <class E>
    constexpr explicit EnumValue(E e) : value(static_cast<std::int64_t>(e)) {}
    template <class Ignored>
    constexpr const EnumValue& operator=(Ignored) const {
        return *this;
    }
    std::int64_t value;
};

constexpr EnumEntry MakeEnumEntry(std::string_view text, const EnumValue& value) {
    std::string_view name = text.substr(0, text.find_first_of(" ="));
    if (name.ends_with('_')) name.remove_suffix(1);
    return {name, value.value};
}

}  // namespace detail

// ENUM(EMatchState, Lobby, Counter = 4, Combat) declares a 32-bit enumeration and keeps the names of its values.
// A name that C++ reserves gets one underscore behind, which the kept name drops.
#define ENUM(Name, ...) ENUM_AS(Name, std::int32_t, __VA_ARGS__)
#define ENUM_AS(Name, Underlying, ...)                                                                            \
    enum class Name : Underlying { __VA_ARGS__ };                                                                 \
    inline constexpr ::Corvane::EnumEntry Name##Entries[] = {FOR_EACH_OF(CORVANE_ENUM_ENTRY, Name, __VA_ARGS__)}; \
    constexpr std::span<const ::Corvane::EnumEntry> EnumEntries(Name) {                                           \
        return Name##Entries;                                                                                     \
    }
#define CORVANE_ENUM_ENTRY(Name, entry) \
    ::Corvane::detail::MakeEnumEntry(#entry, (::Corvane::detail::EnumValue)Name::entry),

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
    EnumEntries(e);
};

// The name of a value; empty when the enumeration has none for it.
template <NamedEnum E>
constexpr std::string_view EnumName(E value) {
    for (const EnumEntry& entry : EnumEntries(value))
        if (entry.value == static_cast<std::int64_t>(value)) return entry.name;
    return {};
}

// Sets `value` to the enumerator of that name and returns true. For an unknown name it returns false and leaves the
// value.
template <NamedEnum E>
constexpr bool ParseEnum(std::string_view name, E& value) {
    for (const EnumEntry& entry : EnumEntries(value))
        if (entry.name == name) {
            value = static_cast<E>(entry.value);
            return true;
        }
    return false;
}

}  // namespace Corvane
