#pragma once

#include <simdjson.h>

#include <cstddef>
#include <string>
#include <string_view>

#include "base/Fields.h"

// For the few sources that read JSON whose shape depends on its contents. All others include base/Json.h, which
// compiles in a tenth of the time.

namespace Corvane {

// The position of a value in a JSON text, as a chain through the callers. It is written out only for an error.
struct JsonPlace {
    const JsonPlace* outer = nullptr;
    std::string_view member = {};
    std::size_t index = 0;

    std::string Text() const;  // "inner.children[1].depth"
};

// Reads an element into a value, like ReadJson(text, …).
void ReadJson(const simdjson::dom::element& json, const Type& type, void* value, const JsonPlace& place);

// Throws an error that names what stands there and what is expected.
[[noreturn]] void RefuseJson(const simdjson::dom::element& json, std::string_view wanted, const JsonPlace& place);

// The element is valid until the parser reads its next text.
simdjson::dom::element ParseJson(simdjson::dom::parser& parser, std::string_view text);

}  // namespace Corvane
