/*
 * Compares pairs of alphabetical key and id, so the id counts only when the keys are equal.
 */
#include "Tovrenn.Runtime/ui/NameOrder.h"

#include <utility>

#include "Engine/Text/Alphabet.h"

namespace Korrund {

bool IsListedBefore(std::string_view name, std::string_view id, std::string_view otherName, std::string_view otherId) {
    return std::pair(AlphabeticalKey(name), id) < std::pair(AlphabeticalKey(otherName), otherId);
}

}  // namespace Korrund
