#include "Tovrenn.Runtime/ui/Refusal.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

std::string RefusalText(const std::string& error) {
    for (const std::string& id : {"ERROR_" + error, error})
        if (std::string text = Localisation::GetLocaleText("gui", id); text != id) return text;
    return Localisation::GetLocaleText("gui", std::string(GeneralRefusal));
}

}  // namespace Korrund
