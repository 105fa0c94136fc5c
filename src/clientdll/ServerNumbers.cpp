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

// Entries of a list may leave out what is 0.
void RequireMembers(const Json& value, const Type& type) {
    for (const Field& field : type.fields) {
        const auto member = value.find(std::string(field.name));
        if (member == value.end()) throw Error('"' + std::string(field.name) + "\" is missing");
        if (field.type->kind == Kind::Record) RequireMembers(*member, *field.type);
    }
}

Json AllNumbers() {
    return Json::parse(StaticDataManager::LoadJsonFileFromDll("gdata:servers.json").value_or(""));
}

// Checks the section, and reads it if `numbers` is given.
void Read(const Json& all, const NumbersSection& section, void* numbers) {
    try {
        const Json& written = all.at(std::string(section.name));
        RequireMembers(written, *section.type);
        CheckMembers(written, *section.type);
        if (numbers) ReadJson(written.dump(), *section.type, numbers);
    } catch (const std::exception& error) {
        throw Error("servers.json, " + std::string(section.name) + ": " + error.what());
    }
}

}  // namespace

void ReadJsonStrictly(std::string_view text, const Type& type, void* value) {
    CheckMembers(Json::parse(text, nullptr, false), type);
    ReadJson(text, type, value);
}

void ReadServerNumbers(const NumbersSection& section, void* numbers) {
    Read(AllNumbers(), section, numbers);
}

void CheckServerNumbers() {
    const Json all = AllNumbers();
    for (const NumbersSection& section : Registered<NumbersSection>::All()) Read(all, section, nullptr);
}

}  // namespace Korrund
