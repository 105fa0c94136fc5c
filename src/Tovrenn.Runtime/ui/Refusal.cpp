#include "Tovrenn.Runtime/ui/Refusal.h"

#include "Corvane.Runtime/foundation/Localisation.h"

namespace Korrund {

std::string RefusalText(const std::string& error) {
    const std::string id = "ERROR_" + error, text = Localisation::GetLocaleText("gui", id);
    return text == id ? Localisation::GetLocaleText("gui", error) : text;
}

}  // namespace Korrund
