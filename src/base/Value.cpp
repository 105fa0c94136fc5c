#include "base/Value.h"

#include "base/Json.h"

namespace Corvane {

std::string ToJson(const Value& value) {
    return std::visit(
        [](const auto& held) -> std::string {
            if constexpr (std::is_same_v<std::decay_t<decltype(held)>, std::monostate>)
                return "null";
            else
                return ToJson(held);
        },
        static_cast<const std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string>&>(
            value));
}

Params& Params::Set(std::string_view key, Value value) {
    for (auto& [name, held] : pairs_)
        if (name == key) {
            held = std::move(value);
            return *this;
        }
    pairs_.emplace_back(key, std::move(value));
    return *this;
}

const Value* Params::Find(std::string_view key) const {
    for (const auto& [name, held] : pairs_)
        if (name == key) return &held;
    return nullptr;
}

std::string ToJson(const Params& params) {
    std::string json = "{";
    for (const auto& [key, value] : params) {
        if (json.size() > 1) json += ", ";
        WriteJsonText(json, key);
        json += ": " + ToJson(value);
    }
    return json + "}";
}

}  // namespace Corvane
