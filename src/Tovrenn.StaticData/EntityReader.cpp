/*
 * Turns JSON text into entities by parsing it with simdjson and walking the result recursively.
 * Members go to fields looked up by name in the record types, while lists of components and child
 * entities are read element by element. Children and a nested "Entity" object lead back into the
 * same functions. A chain of JsonPlace values on the stack records the way to the current value
 * for error texts.
 */
#include "Tovrenn.StaticData/EntityReader.h"

#include "Tovrenn.StaticData/ComponentTable.h"
#include "base/Error.h"
#include "base/JsonElement.h"
#include "base/Text.h"

namespace Korrund {
namespace {

using simdjson::dom::element;
using simdjson::dom::object;

// An error whose text names its entity already.
struct EntityError : Error {
    using Error::Error;
};

object ObjectOf(const element& json, const JsonPlace& place) {
    object members;
    if (json.get(members)) RefuseJson(json, "object", place);
    return members;
}

std::uint32_t CodeOf(const element& json, const JsonPlace& outer) {
    std::uint64_t code = 0;
    // A negative number fails the unsigned read and 4294967296 fails the range check, so the cast
    // below can't cut off bits.
    if (json.get(code) || code > 0xffffffff) RefuseJson(json, "whole number of 32 bits", JsonPlace{&outer, "Rtti"});
    return static_cast<std::uint32_t>(code);
}

// Reads the class from the member "Rtti", which is mostly the first one.
std::uint32_t CodeIn(const object& members, const JsonPlace& place) {
    for (const auto [name, value] : members)
        if (name == "Rtti") return CodeOf(value, place);
    return 0;
}

// Reads the component's own members, then those in objects named after its classes, from the most derived class up.
std::unique_ptr<EntityComponent> ReadComponent(const element& json, const JsonPlace& place) {
    const object members = ObjectOf(json, place);
    const std::uint32_t code = CodeIn(members, place);
    const ComponentClass* known = FindComponentClass(code);
    // An unknown class isn't an error, as its common members are still read into a plain
    // EntityComponent; but the code of an entity in this place is refused.
    if (!known && code == TypeCode("ENTY")) RefuseJson(json, "component", place);
    std::unique_ptr<EntityComponent> component = known ? known->create() : std::make_unique<EntityComponent>();
    const Type& type = known ? *known->type : EntityComponent::RecordType;

    int groups = 0;
    std::size_t next = 0;
    for (const auto [name, value] : members) {
        if (value.is_object()) {
            groups++;
        } else if (const Field* field = type.FindAnyCase(name, next)) {
            next = static_cast<std::size_t>(field - type.fields.data()) + 1;
            ReadJson(value, *field->type, field->In(component.get()), JsonPlace{&place, field->name});
        }
    }
    // Runs after the loop above, so that a group's value replaces a direct one of the same name,
    // and a base class's group replaces that of a class derived from it. With two objects of which
    // one is named after a class, groups falls from 2 to 1 and the last loop runs.
    for (const Type* part = &type; part && groups; part = part->base)
        for (const auto [name, value] : members)
            if (IsClassMember(name, *part) && value.is_object()) {
                ReadJson(value, type, component.get(), JsonPlace{&place, name});
                groups--;
            }
    if (groups)  // objects that aren't named after a class are ordinary members
        for (const auto [name, value] : members)
            if (const Field* field = value.is_object() ? type.FindAnyCase(name, 0) : nullptr)
                ReadJson(value, *field->type, field->In(component.get()), JsonPlace{&place, field->name});
    return component;
}

template <class Item, class Read>
void ReadList(const element& json, std::vector<Item>& list, const JsonPlace& place, Read read) {
    // A repeated member replaces the earlier list instead of adding to it, and null leaves the
    // list empty.
    list.clear();
    if (json.is_null()) return;
    simdjson::dom::array items;
    if (json.get(items)) RefuseJson(json, "list", place);
    list.reserve(items.size());
    for (const element& item : items) list.push_back(read(item, JsonPlace{&place, {}, list.size()}));
}

Entity ReadEntity(const element& json, const JsonPlace& place);

void ReadMembers(const object& members, Entity& entity, const JsonPlace& place) {
    object group;  // a nested object whose members override those around it
    bool grouped = false;
    std::size_t next = 0;
    for (const auto [name, value] : members) {
        const JsonPlace at{&place, name};
        if (SameIgnoringCase(name, "Components")) {
            ReadList(value, entity.Components, at, ReadComponent);
        } else if (SameIgnoringCase(name, "Childs")) {
            ReadList(value, entity.Childs, at,
                     [](const element& child, const JsonPlace& where) { return ReadEntity(child, where); });
        } else if (const Field* field = Entity::RecordType.FindAnyCase(name, next)) {
            next = static_cast<std::size_t>(field - Entity::RecordType.fields.data()) + 1;
            ReadJson(value, *field->type, field->In(&entity), at);
        } else if (name == "Entity" && !value.get(group)) {
            grouped = true;
        }
    }
    // Read last, wherever the group stands in the JSON, or outer members that follow it would win.
    if (grouped) ReadMembers(group, entity, JsonPlace{&place, "Entity"});
}

Entity ReadEntity(const element& json, const JsonPlace& place) {
    Entity entity;
    try {
        ReadMembers(ObjectOf(json, place), entity, place);
        if (FindComponentClass(static_cast<std::uint32_t>(entity.Rtti))) RefuseJson(json, "entity", place);
    } catch (const EntityError&) {
        // Errors of nested entities pass through unchanged, so the text names the innermost entity
        // and not its parents too. This handler has to precede the one for the base class Error.
        throw;
    } catch (const Error& error) {
        throw EntityError("entity " + std::to_string(entity.id) + " \"" + entity.name + "\": " + error.what());
    }
    return entity;
}

}  // namespace

Entity ReadEntity(std::string_view json) {
    // Owns the memory that the elements point into, so it has to outlive the reading.
    simdjson::dom::parser parser;
    return ReadEntity(ParseJson(parser, json), {});
}

Root ReadRoot(std::string_view json) {
    simdjson::dom::parser parser;
    Root root;
    for (const auto [name, value] : ObjectOf(ParseJson(parser, json), {}))
        if (SameIgnoringCase(name, "Childs"))
            ReadList(value, root.Childs, {},
                     [](const element& child, const JsonPlace& at) { return ReadEntity(child, at); });
    return root;
}

}  // namespace Korrund
