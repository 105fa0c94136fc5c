#include "FirebaseWrapper.Runtime/device/LocalId.h"

#include <random>

#include "Engine/Preferences.h"

namespace Corvane {

std::string LocalId(std::string_view key) {
    std::string id = Preferences::GetText(key);
    if (!id.empty()) return id;
    std::random_device chance;  // not Random, which may be seeded: two devices must get different ids
    while (id.size() < 20) id += "0123456789abcdef"[chance() % 16];
    Preferences::SetText(key, id);
    Preferences::Save();
    return id;
}

}  // namespace Corvane
