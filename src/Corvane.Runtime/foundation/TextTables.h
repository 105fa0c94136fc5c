#pragma once

// For the sources that read text tables.
#include <pugixml.hpp>
#include <string_view>

namespace Corvane {

// Throws an Error that names the document.
pugi::xml_document ParseTextTables(std::string_view xml, std::string_view name);

}  // namespace Corvane
