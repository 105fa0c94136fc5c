#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Korrund {

// The text of a web page for a label: headings, paragraphs, lists and links. Pictures and scripts are ignored.
struct WebText {
    std::string text;                // contains the label's tags; the id of a link is its index in `links`
    std::vector<std::string> links;  // complete addresses

    static WebText Read(std::string_view html, std::string_view address);
};

// The complete address for a link of a page.
std::string ResolveLink(std::string_view page, std::string_view link);

}  // namespace Korrund
