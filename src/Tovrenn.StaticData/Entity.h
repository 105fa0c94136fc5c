#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"

// Game data is a tree of entities. An entity has a number, a name, and components that hold its properties. Everything
// here is shared and must not change after it was read.

namespace Korrund {

struct DataType {
    std::int32_t Rtti = 0;  // the four letters of the type, see ComponentTable.h

    FIELDS(DataType, Rtti)
};

struct EntityComponent : DataType {
    std::int32_t fileVersion = 0;

    virtual ~EntityComponent() = default;

    FIELDS_FROM(EntityComponent, DataType, fileVersion)
};

struct GTag {
    std::string Tag;

    FIELDS(GTag, Tag)
};

struct GData : EntityComponent {
    std::vector<GTag> Tags;

    bool HasTag(std::string_view tag) const;

    FIELDS_FROM(GData, EntityComponent, Tags)
};

struct Entity : DataType {
    std::int32_t fileVersion = 0;
    EntityId id = 0;
    std::string name;
    std::vector<std::unique_ptr<const EntityComponent>> Components;
    std::vector<Entity> Childs;

    FIELDS_FROM(Entity, DataType, fileVersion, id, name)  // the two lists are read by EntityReader.cpp
};

// What a file of game data holds.
struct Root {
    std::vector<Entity> Childs;
};

// The entity's first component that is a T or derives from it. Null when there is none, and for a null entity.
template <class T>
const T* GetComponent(const Entity* entity) {
    if (entity)
        for (const auto& component : entity->Components)
            if (const T* found = dynamic_cast<const T*>(component.get())) return found;
    return nullptr;
}

}  // namespace Korrund
