#include "content/Countries.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"

namespace Corvane {

struct IsoEntry {
    std::string alpha_2, flag, name, common_name;
    FIELDS(IsoEntry, alpha_2, flag, name, common_name)
};
RECORD(IsoEntry)

namespace {

const std::filesystem::path isoCodesPrefix = "/usr/share";

constexpr std::pair<std::string_view, std::string_view> isoLocales[] = {{"english", ""},
                                                                        {"arabic", "ar"},
                                                                        {"french", "fr"},
                                                                        {"german", "de"},
                                                                        {"hebrew", "he"},
                                                                        {"italian", "it"},
                                                                        {"japanese", "ja"},
                                                                        {"korean", "ko"},
                                                                        {"portuguese", "pt_BR"},
                                                                        {"russian", "ru"},
                                                                        {"spanish", "es"},
                                                                        {"turkish", "tr"},
                                                                        {"chinese", "zh_CN"},
                                                                        {"chinesesimplified", "zh_CN"},
                                                                        {"chinesetraditional", "zh_TW"}};

std::string ReadOfIsoCodes(const std::filesystem::path& file) {
    std::optional<std::string> contents = ReadFile(isoCodesPrefix / file);
    if (!contents) throw Error((isoCodesPrefix / file).string() + " is missing: install the package iso-codes");
    return std::move(*contents);
}

// The file contains an object with a single member, the list.
std::vector<IsoEntry> ReadIsoEntries() {
    const std::string text = ReadOfIsoCodes("iso-codes/json/iso_3166-1.json");
    const std::size_t from = text.find('['), to = text.rfind(']');
    return FromJson<std::vector<IsoEntry>>(text.substr(from, to - from + 1));
}

// Reads a message catalogue. After two words it contains the number of texts and the offsets of two tables, originals
// and translations. These have the length and the offset of each text.
std::map<std::string, std::string> ReadTranslations(std::string_view locale) {
    std::map<std::string, std::string> translations;
    if (locale.empty()) return translations;
    const std::string file = ReadOfIsoCodes(std::filesystem::path("locale") / locale / "LC_MESSAGES/iso_3166-1.mo");
    const auto word = [&](std::size_t at) {
        std::uint32_t value = 0;
        file.copy(reinterpret_cast<char*>(&value), sizeof value, at);
        return value;
    };
    if (word(0) != 0x950412de) throw Error("the countries' names in " + std::string(locale) + " can't be read");
    const auto text = [&](std::uint32_t table, std::uint32_t i) {
        return file.substr(word(table + 8 * i + 4), word(table + 8 * i));
    };
    for (std::uint32_t i = 0; i < word(8); i++) translations[text(word(12), i)] = text(word(16), i);
    return translations;
}

}  // namespace

std::vector<IsoCountry> ReadCountries() {
    std::vector<IsoCountry> countries;
    for (const IsoEntry& entry : ReadIsoEntries()) countries.push_back({entry.alpha_2, entry.flag});
    return countries;
}

std::optional<std::string> CountryTexts(std::string_view language) {
    const auto known = std::ranges::find(isoLocales, language, [](const auto& row) { return row.first; });
    if (known == std::end(isoLocales)) return std::nullopt;
    const std::map<std::string, std::string> translations = ReadTranslations(known->second);

    pugi::xml_document document;
    pugi::xml_node table = document.append_child("localisation").append_child("table");
    table.append_attribute("name") = "enum";
    for (const IsoEntry& entry : ReadIsoEntries()) {
        // Prefers the short name "Bolivia" to "Bolivia, Plurinational State of", but a translated long name to an
        // untranslated short one.
        const std::string& usual = entry.common_name.empty() ? entry.name : entry.common_name;
        const auto translated = translations.find(translations.contains(usual) ? usual : entry.name);
        std::string name = translated == translations.end() ? usual : translated->second;
        for (std::size_t at; (at = name.find('\'')) != name.npos;) name.replace(at, 1, "’");  // as in the game's texts
        pugi::xml_node row = table.append_child("row");
        row.append_attribute("id") = ("Country_" + entry.alpha_2).c_str();
        row.append_attribute("text") = name.c_str();
    }
    std::ostringstream xml;
    document.save(xml);
    return xml.str();
}

}  // namespace Corvane
