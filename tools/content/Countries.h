#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The countries of ISO 3166-1, from the package iso-codes. Both functions throw an Error when it isn't installed.

namespace Corvane {

struct IsoCountry {
    std::string code;  // for example "DE"
    std::string flag;  // the flag as an emoji
};

std::vector<IsoCountry> ReadCountries();

// Creates a file of texts with the rows "Country_DE", … of the table "enum", for a folder of content/texts such as
// "arabic". Empty for languages that don't use the package.
std::optional<std::string> CountryTexts(std::string_view language);

}  // namespace Corvane
