#include "Tovrenn.Runtime/ui/Refusal.h"

#include "Corvane.Runtime/foundation/Localisation.h"

namespace Korrund {

std::string RefusalText(const std::string& error) {
    const std::string id = "ERROR_" + error, text = Corvane::Localisation::GetLocaleText("gui", id);
    return text != id ? text : Corvane::Localisation::GetLocaleText("gui", error);
}

}  // namespace Korrund
