#pragma once

#include <string>
#include <string_view>

#include "base/Fields.h"

namespace Corvane {

// Reads `text` over a value: members absent from the text keep what they have, unknown ones are passed over, null is a
// fresh default. Throws an Error that names the member and what is wrong; what was read before it stays.
// An enumeration is read from its number or its name.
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

// Members in order, without blanks. A missing optional is null; an enumeration is its number.
void WriteJson(std::string& out, const Type& type, const void* value);

template <class T>
std::string ToJson(const T& value) {
    std::string out;
    WriteJson(out, *TypeOf<T>(), &value);
    return out;
}

// `text` in quotes, with everything escaped that JSON wants escaped.
void WriteJsonText(std::string& out, std::string_view text);
// The shortest text that reads back as the same number; never a locale's.
void WriteJsonNumber(std::string& out, double number);
void WriteJsonNumber(std::string& out, float number);

}  // namespace Corvane
