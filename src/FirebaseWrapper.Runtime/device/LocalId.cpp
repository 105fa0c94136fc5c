#include "FirebaseWrapper.Runtime/device/LocalId.h"

#include <random>

#include "Engine/Preferences.h"

namespace Corvane {

std::string RandomId() {
    std::random_device chance;  // not Random, which may be seeded: two devices must get different ids
    std::string id;
    while (id.size() < 20) id += "0123456789abcdef"[chance() % 16];
    return id;
}

std::string LocalId(std::string_view key) {
    std::string id = Preferences::GetText(key);
    if (!id.empty()) return id;
    id = RandomId();
    Preferences::SetText(key, id);
    Preferences::Save();
    return id;
}

}  // namespace Corvane
