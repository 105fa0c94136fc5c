#pragma once

#include <string_view>

#include "base/Enum.h"

namespace Corvane {

// The numbers are stored on devices.
ENUM(SystemLanguage, Arabic = 1, Chinese = 6, English = 10, French = 14, German = 15, Hebrew = 17, Italian = 21,
     Japanese = 22, Korean = 23, Portuguese = 28, Russian = 30, Spanish = 34, Turkish = 37, ChineseSimplified = 40,
     ChineseTraditional = 41, Unknown = 43)

// The language of a two-letter code in either case: "pt" is Portuguese.
SystemLanguage LanguageOfCode(std::string_view code);

}  // namespace Corvane
