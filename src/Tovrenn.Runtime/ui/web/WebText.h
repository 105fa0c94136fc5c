#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Korrund {

// What a web page says, as a text for a label: headings, paragraphs, lists and links. No pictures, no scripts.
struct WebText {
    std::string text;                // with the label's tags; links have their number in `links` as id
    std::vector<std::string> links;  // whole addresses

    static WebText Read(std::string_view html, std::string_view address);
};

// Where a link of a page leads.
std::string ResolveLink(std::string_view page, std::string_view link);

}  // namespace Korrund
