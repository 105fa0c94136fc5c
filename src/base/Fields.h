#pragma once

#include <algorithm>
#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Enum.h"
#include "base/ForEach.h"

// A record names its members once, in order:
//
//     struct CardData {                      // CardData.h
//         std::uint32_t slot = 0;
//         EntityId entity = 0;
//         FIELDS(CardData, slot, entity)
//     };
//     RECORD(CardData)                       // CardData.cpp, at namespace scope
//
// From that list come JSON both ways (base/Json.h), walks along a path, and whatever else goes over members by name.
// FIELDS_FROM(IdResponse, Response, id) adds the members of the record it derives from, in front.
// A member that C++ reserves a name of (`template_`) drops its underscore in texts.

namespace Corvane {

struct Type;

enum class Kind : std::uint8_t { Bool, Integer, Float, Text, Enum, Record, List, Optional, RawJson };

struct Field {
    std::string_view name;
    std::size_t offset = 0;
    const Type* type = nullptr;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

// Functions for a list of any element type. `insert`, `take` and `resize` are null for arrays of fixed length.
struct ListOperations {
    std::size_t (*count)(const void* list);
    void* (*at)(void* list, std::size_t index);
    void* (*insert)(void* list, std::size_t index);
    std::shared_ptr<void> (*take)(void* list, std::size_t index);  // removes the element and hands it over
    void (*resize)(void* list, std::size_t count);
};

// Functions for a value that may be missing: std::optional, std::unique_ptr, std::shared_ptr.
struct OptionalOperations {
    void* (*get)(void* optional);  // null when there is none
    void* (*create)(void* optional);
    void (*clear)(void* optional);
};

// Describes a type at run time. There is exactly one object for each type; compare addresses.
struct Type {
    std::string_view name;
    Kind kind;
    std::uint8_t size = 0;  // bytes of a number
    bool isSigned = false;
    void (*reset)(void* value) = nullptr;  // sets the value to its default
    const Type* element = nullptr;         // of a list or an optional
    const ListOperations* list = nullptr;
    const OptionalOperations* optional = nullptr;
    std::span<const EnumEntry> values = {};  // of an enumeration
    std::span<const Field> fields = {};      // of a record, those of its base in front
    const Type* base = nullptr;
    // Calls the record's AfterRead(), or AfterRead(record, wasEmpty) of a base class that needs the derived record.
    // `wasEmpty`: the text had no member.
    void (*afterRead)(void* record, bool wasEmpty) = nullptr;

    const Field* Find(std::string_view fieldName) const;

    // For readers: the member of that name, or else one that differs only in letter case. The search starts at field
    // number `from`, because members mostly come in the order of the list.
    const Field* FindAnyCase(std::string_view fieldName, std::size_t from) const {
        return from < fields.size() && fields[from].name == fieldName ? &fields[from] : Search(fieldName, from);
    }

private:
    const Field* Search(std::string_view fieldName, std::size_t from) const;
};

// A member that keeps its part of a JSON text unparsed.
struct RawJson {
    std::string text;
    bool operator==(const RawJson&) const = default;
};

template <class T>
concept IsRecord = requires {
    { T::RecordType } -> std::convertible_to<const Type&>;
};

template <class T>
constexpr const Type* TypeOf();

namespace detail {

template <class T>
void Reset(void* value) {
    *static_cast<T*>(value) = T{};
}

template <class T>
struct Describe;

template <>
struct Describe<bool> {
    static constexpr Type type{.name = "bool", .kind = Kind::Bool, .size = 1, .reset = Reset<bool>};
};

template <std::integral T>
struct Describe<T> {
    static constexpr Type type{.name = "integer",
                               .kind = Kind::Integer,
                               .size = sizeof(T),
                               .isSigned = std::is_signed_v<T>,
                               .reset = Reset<T>};
};

template <std::floating_point T>
struct Describe<T> {
    static constexpr Type type{.name = "number", .kind = Kind::Float, .size = sizeof(T), .reset = Reset<T>};
};

template <NamedEnum T>
struct Describe<T> {
    static constexpr Type type{.name = "name",
                               .kind = Kind::Enum,
                               .size = sizeof(T),
                               .isSigned = std::is_signed_v<std::underlying_type_t<T>>,
                               .reset = Reset<T>,
                               .values = EnumEntries(T{})};
};

template <>
struct Describe<std::string> {
    static constexpr Type type{.name = "text", .kind = Kind::Text, .reset = Reset<std::string>};
};

template <>
struct Describe<RawJson> {
    static constexpr Type type{.name = "JSON", .kind = Kind::RawJson, .reset = Reset<RawJson>};
};

template <class T>
struct Describe<std::vector<T>> {
    using List = std::vector<T>;
    static List& Of(void* list) { return *static_cast<List*>(list); }
    static constexpr ListOperations operations{
        .count = [](const void* list) { return static_cast<const List*>(list)->size(); },
        .at = [](void* list, std::size_t i) -> void* { return &Of(list)[i]; },
        .insert = [](void* list, std::size_t i) -> void* {
            return &*Of(list).emplace(Of(list).begin() + static_cast<std::ptrdiff_t>(i));
        },
        .take = [](void* list, std::size_t i) -> std::shared_ptr<void> {
            auto element = std::make_shared<T>(std::move(Of(list)[i]));
            Of(list).erase(Of(list).begin() + static_cast<std::ptrdiff_t>(i));
            return element;
        },
        .resize = [](void* list, std::size_t count) { Of(list).resize(count); }};
    static constexpr Type type{
        .name = "list", .kind = Kind::List, .reset = Reset<List>, .element = TypeOf<T>(), .list = &operations};
};

template <class T, std::size_t N>
struct Describe<std::array<T, N>> {
    using List = std::array<T, N>;
    static constexpr ListOperations operations{
        .count = [](const void*) { return N; },
        .at = [](void* list, std::size_t i) -> void* { return &(*static_cast<List*>(list))[i]; },
        .insert = nullptr,
        .take = nullptr,
        .resize = nullptr};
    static constexpr Type type{
        .name = "array", .kind = Kind::List, .reset = Reset<List>, .element = TypeOf<T>(), .list = &operations};
};

template <class T>
void Fill(std::optional<T>& holder) {
    holder.emplace();
}
template <class T>
void Fill(std::shared_ptr<T>& holder) {
    holder = std::make_shared<T>();
}
template <class T>
void Fill(std::unique_ptr<T>& holder) {
    holder = std::make_unique<T>();
}

template <class Holder, class T>
struct DescribeOptional {
    static Holder& Of(void* holder) { return *static_cast<Holder*>(holder); }
    static constexpr OptionalOperations operations{
        .get = [](void* holder) -> void* { return Of(holder) ? &*Of(holder) : nullptr; },
        .create = [](void* holder) -> void* {
            Fill(Of(holder));
            return &*Of(holder);
        },
        .clear = [](void* holder) { Of(holder).reset(); }};
    static constexpr Type type{.name = "optional",
                               .kind = Kind::Optional,
                               .reset = [](void* holder) { Of(holder).reset(); },
                               .element = TypeOf<T>(),
                               .optional = &operations};
};

template <class T>
struct Describe<std::optional<T>> : DescribeOptional<std::optional<T>, T> {};
template <class T>
struct Describe<std::shared_ptr<T>> : DescribeOptional<std::shared_ptr<T>, T> {};
template <class T>
struct Describe<std::unique_ptr<T>> : DescribeOptional<std::unique_ptr<T>, T> {};

constexpr Field MakeField(std::string_view name, std::size_t offset, const Type* type) {
    if (name.ends_with('_')) name.remove_suffix(1);
    return {name, offset, type};
}

// The members of Part and its bases, as they lie in a T. A record's own list ends with one empty entry, so that a
// record without members of its own has a table too.
template <class T, class Part>
constexpr auto CollectFields() {
    constexpr auto& own = Part::template FieldTable<T>::fields;
    constexpr std::size_t count = std::size(own) - 1;
    if constexpr (std::is_void_v<typename Part::RecordBase>) {
        std::array<Field, count> all{};
        std::copy_n(own, count, all.begin());
        return all;
    } else {
        constexpr auto inherited = CollectFields<T, typename Part::RecordBase>();
        std::array<Field, inherited.size() + count> all{};
        std::copy_n(own, count, std::copy(inherited.begin(), inherited.end(), all.begin()));
        return all;
    }
}

template <class T>
inline constexpr auto allFields = CollectFields<T, T>();

template <class T>
constexpr Type MakeRecordType(std::string_view name) {
    Type type{.name = name, .kind = Kind::Record, .reset = Reset<T>, .fields = allFields<T>};
    if constexpr (!std::is_void_v<typename T::RecordBase>) type.base = &T::RecordBase::RecordType;
    if constexpr (requires(T & record) { record.AfterRead(); })
        type.afterRead = [](void* record, bool) { static_cast<T*>(record)->AfterRead(); };
    else if constexpr (requires(T & record) { T::AfterRead(record, true); })
        type.afterRead = [](void* record, bool wasEmpty) { T::AfterRead(*static_cast<T*>(record), wasEmpty); };
    return type;
}

}  // namespace detail

template <class T>
constexpr const Type* TypeOf() {
    if constexpr (IsRecord<T>)
        return &T::RecordType;
    else
        return &detail::Describe<T>::type;
}

#define FIELDS(Record, ...) FIELDS_FROM(Record, void, __VA_ARGS__)
#define FIELDS_FROM(Record, Base, ...)                                                                         \
    static const ::Corvane::Type RecordType;                                                                   \
    using RecordBase = Base;                                                                                   \
    template <class Self>                                                                                      \
    struct FieldTable {                                                                                        \
        static constexpr ::Corvane::Field fields[] = {FOR_EACH(CORVANE_FIELD, __VA_ARGS__)::Corvane::Field{}}; \
    };
#define CORVANE_FIELD(member) \
    ::Corvane::detail::MakeField(#member, offsetof(Self, member), ::Corvane::TypeOf<decltype(Self::member)>()),

#define RECORD(Record) \
    constinit const ::Corvane::Type Record::RecordType = ::Corvane::detail::MakeRecordType<Record>(#Record);

}  // namespace Corvane
