#include "clientdll/ServerNumbers.h"

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Json.h"
#include "clientdll/Changes.h"

namespace Korrund {
namespace {

void CheckMembers(const Json& value, const Type& type) {
    if (type.kind == Kind::Optional) return CheckMembers(value, *type.element);
    if (type.kind == Kind::List && value.is_array())
        for (const Json& element : value) CheckMembers(element, *type.element);
    if (type.kind == Kind::Record && value.is_object())
        for (const auto& [name, member] : value.items()) {
            const Field* field = type.Find(name);
            if (!field) throw Error(std::string(type.name) + " has no member \"" + name + '"');
            CheckMembers(member, *field->type);
        }
}

}  // namespace

void ReadJsonStrictly(std::string_view text, const Type& type, void* value) {
    CheckMembers(Json::parse(text, nullptr, false), type);
    ReadJson(text, type, value);
}

void ReadServerNumbers(std::string_view section, const Type& type, void* numbers) {
    try {
        const Json all = Json::parse(StaticDataManager::LoadJsonFileFromDll("gdata:servers.json").value_or(""));
        ReadJsonStrictly(all.at(std::string(section)).dump(), type, numbers);
    } catch (const std::exception& error) {
        throw Error("servers.json, " + std::string(section) + ": " + error.what());
    }
}

}  // namespace Korrund
