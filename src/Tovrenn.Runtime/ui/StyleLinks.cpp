#include "Tovrenn.Runtime/ui/StyleLinks.h"

#include <string_view>
#include <utility>

namespace Korrund {

std::string StyleLinks(std::string text) {
    using Swap = std::pair<std::string_view, std::string_view>;
    for (const auto& [tag, styled] : {Swap{"<link", "<style=\"Link\"><link"}, Swap{"</link>", "</link></style>"}})
        for (std::size_t at = 0; (at = text.find(tag, at)) != text.npos; at += styled.size())
            text.replace(at, tag.size(), styled);
    return text;
}

}  // namespace Korrund
