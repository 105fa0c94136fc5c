/*
 * Turns the members of a JSON object into Params, giving each simple value its matching type and
 * keeping nested arrays and objects as compact JSON text.
 */
#include "base/JsonElement.h"
#include "base/Value.h"

namespace Corvane {
namespace {

Value ValueOf(const simdjson::dom::element& json) {
    using Type = simdjson::dom::element_type;
    switch (json.type()) {
        case Type::BOOL:
            // The switch has established the type, so the unchecked access can't meet an error,
            // here and below.
            return json.get_bool().value_unsafe();
        case Type::INT64:
            return json.get_int64().value_unsafe();
        case Type::UINT64:
            return json.get_uint64().value_unsafe();
        case Type::DOUBLE:
            return json.get_double().value_unsafe();
        case Type::STRING:
            return json.get_string().value_unsafe();
        case Type::NULL_VALUE:
            return {};
        default:
            return simdjson::minify(json);
    }
}

}  // namespace

Params ParamsFromJson(std::string_view json) {
    // Owns the memory that the elements point into, so it must outlive the loop.
    simdjson::dom::parser parser;
    const simdjson::dom::element read = ParseJson(parser, json);
    if (!read.is_object()) RefuseJson(read, "object", {});
    const simdjson::dom::object members = read.get_object().value_unsafe();
    Params params;
    for (const auto [key, value] : members) params.Set(key, ValueOf(value));
    return params;
}

}  // namespace Corvane
