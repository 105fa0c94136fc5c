#pragma once

#include <simdjson.h>

#include <cstddef>
#include <string>
#include <string_view>

#include "base/Fields.h"

// For the few files that read JSON whose shape depends on what stands in it. Everybody else takes base/Json.h, which
// compiles in a tenth of the time.

namespace Corvane {

// Where in a text a value stands, as a chain through the callers. Written out only when an error needs it.
struct JsonPlace {
    const JsonPlace* outer = nullptr;
    std::string_view member = {};
    std::size_t index = 0;

    std::string Text() const;  // "inner.children[1].depth"
};

// Reads over a value as ReadJson(text, …) does.
void ReadJson(const simdjson::dom::element& json, const Type& type, void* value, const JsonPlace& place);

// Throws the error that says what stands there instead of what is wanted.
[[noreturn]] void RefuseJson(const simdjson::dom::element& json, std::string_view wanted, const JsonPlace& place);

// The element lives in the parser, until its next text.
simdjson::dom::element ParseJson(simdjson::dom::parser& parser, std::string_view text);

}  // namespace Corvane
