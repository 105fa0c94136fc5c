#include "clientdll/ServerNumbers.h"

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Json.h"
#include "clientdll/Changes.h"

namespace Korrund {
namespace {

void CheckMembers(const Json& value, const Corvane::Type& type) {
    if (type.kind == Corvane::Kind::Optional) return CheckMembers(value, *type.element);
    if (type.kind == Corvane::Kind::List && value.is_array())
        for (const Json& element : value) CheckMembers(element, *type.element);
    if (type.kind == Corvane::Kind::Record && value.is_object())
        for (const auto& [name, member] : value.items()) {
            const Corvane::Field* field = type.Find(name);
            if (!field) throw Corvane::Error(std::string(type.name) + " has no member \"" + name + '"');
            CheckMembers(member, *field->type);
        }
}

}  // namespace

void ReadJsonStrictly(std::string_view text, const Corvane::Type& type, void* value) {
    CheckMembers(Json::parse(text, nullptr, false), type);
    Corvane::ReadJson(text, type, value);
}

void ReadServerNumbers(std::string_view section, const Corvane::Type& type, void* numbers) {
    try {
        const Json all = Json::parse(StaticDataManager::LoadJsonFileFromDll("gdata:servers.json").value_or(""));
        ReadJsonStrictly(all.at(std::string(section)).dump(), type, numbers);
    } catch (const std::exception& error) {
        throw Corvane::Error("servers.json, " + std::string(section) + ": " + error.what());
    }
}

}  // namespace Korrund
