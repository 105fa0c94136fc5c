#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"

// Internal to DataChecker.h.

namespace Korrund {

struct DataSurroundings;

class Findings {
public:
    void Add(const Entity& entity, const std::string& what) {
        lines_.push_back("entity " + std::to_string(entity.id) + " \"" + entity.name + "\": " + what);
    }
    void Add(std::string line) { lines_.push_back(std::move(line)); }
    std::vector<std::string> Take() { return std::move(lines_); }

private:
    std::vector<std::string> lines_;
};

// Calls visit(type, record, path) for a component and every row in it; a path is for example "gCard.Buffs[1]".
using RecordVisitor = std::function<void(const Type& type, const void* record, const std::string& path)>;
void EachRecord(const EntityComponent& component, const RecordVisitor& visit);

void CheckReferences(const std::vector<const Entity*>& entities, Findings& findings);
void CheckNumbers(const std::vector<const Entity*>& entities, Findings& findings);
void CheckTexts(const std::vector<const Entity*>& entities, const DataSurroundings& surroundings, Findings& findings);
void CheckSpelling(Findings& findings);  // finds members of the files that no class has

}  // namespace Korrund
