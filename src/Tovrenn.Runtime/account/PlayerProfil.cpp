/*
 * Turns account data from the server into a PlayerProfil and back into a log line, and reports
 * text it can't read as null instead of an exception.
 */
#include "Tovrenn.Runtime/account/PlayerProfil.h"

#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {

RECORD(PlayerProfil)

std::string PlayerProfil::ToString() const {
    // Leaves out name, gpgsId and playtime. The level is printed as stored, so a beginner appears
    // with level 0.
    return "ID: " + id + " Facebook: " + facebookId + " gamcenter: " + gamecenterId + " apple: " + appleId +
           " msId: " + msId + " gpgsv2Id: " + gpgsv2Id + " Medals: " + std::to_string(medals) +
           " Level: " + std::to_string(level);
}

std::shared_ptr<const PlayerProfil> PlayerProfil::Read(const std::string& json) {
    try {
        return FromJson<std::shared_ptr<PlayerProfil>>(json);
    } catch (const Error&) {
        return nullptr;
    }
}

}  // namespace Korrund
