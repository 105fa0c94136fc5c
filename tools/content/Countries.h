#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The countries of ISO 3166-1, as the package iso-codes has them. Both functions throw an Error when it is missing.

namespace Corvane {

struct IsoCountry {
    std::string code;  // "DE"
    std::string flag;  // its emoji
};

std::vector<IsoCountry> ReadCountries();

// A file of texts with the rows "Country_DE", … of the table "enum", for a folder of content/texts: "arabic". Nothing
// for a language that the package isn't asked for.
std::optional<std::string> CountryTexts(std::string_view language);

}  // namespace Corvane
