#include "Tovrenn.Runtime/ui/NameOrder.h"

#include <utility>

#include "base/Text.h"

namespace Korrund {

bool IsListedBefore(std::string_view name, std::string_view id, std::string_view otherName, std::string_view otherId) {
    return std::pair(Corvane::Capitals(name), id) < std::pair(Corvane::Capitals(otherName), otherId);
}

}  // namespace Korrund
