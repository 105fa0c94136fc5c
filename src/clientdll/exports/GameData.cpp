/*
 * Gives the front end read access to the game's data, as JSON texts, whole files and scaled
 * attributes.
 */
#include "Tovrenn.StaticData/LevelScaling.h"
#include "clientdll/Library.h"

using namespace Korrund;

const char* JsonGetEntity(std::uint64_t id) {
    return Guarded([&] { return Returned(TheConnection().gameData.Entity(id)); });
}

const char* JsonGetEntityComponent(std::uint64_t id, const char* component) {
    return Guarded([&] { return Returned(component ? TheConnection().gameData.Component(id, component) : ""); });
}

DllFlag LoadTextFile(const char* path, DllTextBuffer* text) {
    return Guarded([&] {
        if (!path || !text) return false;
        const std::string* found = TheConnection().gameData.File(path);
        // No copy is made below: the buffer borrows the characters of this string and lasts only
        // as long as it does.
        if (!found) return false;
        *text = {static_cast<std::uint32_t>(found->size()), found->c_str()};
        return true;
    });
}

float GetFinalAttribute(std::uint32_t initTransactionId, float baseVal, float baseMulti, float baseAbs,
                        std::int32_t cardLevel, std::uint32_t rarity) {
    // The qualifier keeps the name from also meaning this exported function, which is called the
    // same.
    return Guarded(
        [&] { return Korrund::GetFinalAttribute(initTransactionId, baseVal, baseMulti, baseAbs, cardLevel, rarity); });
}
