// Finds unknown members in the files: a misspelt one would silently count as absent.

#include "Tovrenn.StaticData/ComponentTable.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/checks/Findings.h"
#include "base/JsonElement.h"

namespace Korrund {
namespace {

using simdjson::dom::element;
using simdjson::dom::object;

// Walks one file from its root entity down and compares each member name with the fields that the
// C++ types declare. `entity_` holds the id of the entity being walked, so that Report can name
// it.
class Speller {
public:
    Speller(std::string_view file, Findings& findings) : file_(file), findings_(findings) {}

    void LookAtEntity(const element& json) {
        object members;
        if (json.get(members)) return;
        element id;
        // The id is kept as JSON text, so a number and a string both work; a string keeps its
        // quotes.
        if (!members["id"].get(id)) entity_ = simdjson::minify(id);
        for (const auto [name, value] : members) {
            if (name == "Components")
                EachItem(value, [this](const element& item) { LookAtComponent(item); });
            else if (name != "Childs" && !Entity::RecordType.FindAnyCase(name, 0))
                Report(name);
        }
        // Children come in a second pass because LookAtEntity overwrites `entity_` with the
        // child's id. In a single loop, a wrong member that stands after "Childs" would be
        // reported under the last child.
        for (const auto [name, value] : members)
            if (name == "Childs") EachItem(value, [this](const element& item) { LookAtEntity(item); });
    }

private:
    template <class Look>
    void EachItem(const element& json, Look look) {
        // A value that isn't an array is passed over without a finding.
        simdjson::dom::array items;
        if (!json.get(items))
            for (const element& item : items) look(item);
    }

    void LookAtComponent(const element& json) {
        object members;
        std::uint64_t code = 0;
        // simdjson's get returns an error code, so true means failure: not an object, or an Rtti
        // that is absent or not an unsigned integer.
        if (json.get(members) || members["Rtti"].get(code)) return Report("a component without Rtti");
        const ComponentClass* known = FindComponentClass(static_cast<std::uint32_t>(code));
        if (!known) return Report("the unknown component " + std::to_string(code));
        for (const auto [name, value] : members) {
            bool isPart = false;
            // Members may be grouped in an object under the name of the class or of one of its
            // bases, so the whole chain of bases is tried. The fields inside such a group are
            // looked up in the full type, not just in that base.
            for (const Type* part = known->type; part; part = part->base) isPart |= IsClassMember(name, *part);
            if (isPart && value.is_object())
                LookAtRecord(value, *known->type);
            else
                LookAtMember(name, value, *known->type);
        }
    }

    void LookAtRecord(const element& json, const Type& type) {
        object members;
        if (json.get(members)) return;
        for (const auto [name, value] : members) LookAtMember(name, value, type);
    }

    void LookAtMember(std::string_view name, const element& value, const Type& type) {
        const Field* field = type.FindAnyCase(name, 0);
        if (!field) return Report(std::string(type.name) + "." + std::string(name));
        // Only lists of records are followed further. For other fields the name alone is checked.
        if (field->type->element && field->type->element->kind == Kind::Record)
            EachItem(value, [&](const element& item) { LookAtRecord(item, *field->type->element); });
    }

    void Report(std::string_view what) {
        findings_.Add(std::string(file_) + ": entity " + entity_ + ": nothing reads " + std::string(what));
    }

    std::string_view file_;
    Findings& findings_;
    std::string entity_;
};

}  // namespace

void CheckSpelling(Findings& findings) {
    for (const std::string_view file : StaticDataManager::staticDataFiles) {
        const auto text = StaticDataManager::LoadJsonFileFromDll("gdata:" + std::string(file));
        if (!text) continue;
        // The elements point into the parser's memory, so it has to outlive the walk.
        simdjson::dom::parser parser;
        Speller(file, findings).LookAtEntity(ParseJson(parser, *text));
    }
}

}  // namespace Korrund
