/*
 * Throws the Error for dereferencing a null Ref, with the type's name.
 */
#include "Engine/Ref.h"

#include "base/Error.h"

namespace Corvane {

void detail::ReportGone(std::string_view type) {
    throw Error("The " + std::string(type) + " is gone");
}

}  // namespace Corvane
