#pragma once

#include <string>
#include <string_view>

#include "base/Fields.h"

namespace Corvane {

// Reads JSON into a value. Members that are missing in the text keep their value, unknown ones are ignored, null sets
// the default. Throws an Error that names the member and the fault; members that were read before it keep their new
// value. An enumeration is read from its number or its name.
void ReadJson(std::string_view text, const Type& type, void* value);

template <class T>
void ReadJson(std::string_view text, T& value) {
    ReadJson(text, *TypeOf<T>(), &value);
}

template <class T>
T FromJson(std::string_view text) {
    T value{};
    ReadJson(text, value);
    return value;
}

// Writes the members in order, without blanks. A missing optional is null; an enumeration is its number.
void WriteJson(std::string& out, const Type& type, const void* value);

template <class T>
std::string ToJson(const T& value) {
    std::string out;
    WriteJson(out, *TypeOf<T>(), &value);
    return out;
}

// Writes `text` in quotes, escaped as JSON requires.
void WriteJsonText(std::string& out, std::string_view text);
// Writes the shortest text that reads back as the same number, independent of the locale.
void WriteJsonNumber(std::string& out, double number);
void WriteJsonNumber(std::string& out, float number);

}  // namespace Corvane
