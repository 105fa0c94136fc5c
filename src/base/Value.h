#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

// A value in a request body, an analytics event or a setting. monostate is null.
class Value : public std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string> {
public:
    using variant::variant;
    Value(const char* text) : variant(std::string(text)) {}
    Value(std::string_view text) : variant(std::string(text)) {}
    Value(int number) : variant(std::int64_t{number}) {}
    Value(unsigned number) : variant(std::uint64_t{number}) {}
    Value(float number) : variant(double{number}) {}

    bool IsNull() const { return index() == 0; }
};

// The value as a JSON literal.
std::string ToJson(const Value& value);

// Ordered pairs of text and value.
class Params {
public:
    Params() = default;
    Params(std::initializer_list<std::pair<std::string, Value>> pairs) : pairs_(pairs) {}

    Params& Set(std::string_view key, Value value);  // replaces the value of that key, or adds the pair at the end
    const Value* Find(std::string_view key) const;   // null when there is none
    bool Empty() const { return pairs_.empty(); }

    auto begin() const { return pairs_.begin(); }
    auto end() const { return pairs_.end(); }

private:
    std::vector<std::pair<std::string, Value>> pairs_;
};

// As a JSON object, in order.
std::string ToJson(const Params& params);
// The members of a JSON object. A list or an object in it stays a JSON text. Throws an Error when `json` is no object.
Params ParamsFromJson(std::string_view json);

}  // namespace Corvane
