#pragma once

// Only for sources that read text tables: other headers don't depend on the XML library.
#include <pugixml.hpp>
#include <string_view>

namespace Corvane {

// Throws an Error that names the document.
pugi::xml_document ParseTextTables(std::string_view xml, std::string_view name);

}  // namespace Corvane
