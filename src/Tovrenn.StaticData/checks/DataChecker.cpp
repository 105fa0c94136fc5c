/*
 * Runs the checks one after another on the entities of the current index and gathers their lines
 * in one list. CheckSpelling gets no entities, because it reads the files again. EachRecord gives
 * a check every row of a component without knowing its class, by following the field tables.
 */
#include "Tovrenn.StaticData/checks/DataChecker.h"

#include "Tovrenn.StaticData/ComponentTable.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "Tovrenn.StaticData/checks/Findings.h"

namespace Korrund {
namespace {

// A record is visited before the rows in it, depth first. Only lists of records are followed, so a
// record held directly in a field gets no visit of its own.
void VisitRecords(const Type& type, const void* record, const std::string& path, const RecordVisitor& visit) {
    visit(type, record, path);
    for (const Field& field : type.fields) {
        if (field.type->kind != Kind::List || field.type->element->kind != Kind::Record) continue;
        void* list = const_cast<void*>(field.In(record));
        const std::size_t count = field.type->list->count(list);
        for (std::size_t i = 0; i < count; i++)
            VisitRecords(*field.type->element, field.type->list->at(list, i),
                         path + "." + std::string(field.name) + "[" + std::to_string(i) + "]", visit);
    }
}

}  // namespace

void EachRecord(const EntityComponent& component, const RecordVisitor& visit) {
    // A component of unknown class gets no visit; CheckSpelling reports those that stand in the
    // files.
    if (const ComponentClass* known = FindComponentClass(static_cast<std::uint32_t>(component.Rtti)))
        VisitRecords(*known->type, &component, std::string(known->type->name), visit);
}

std::vector<std::string> CheckData(const DataSurroundings& surroundings) {
    const std::vector<const Entity*>& entities = CurrentIndex().inOrder;
    Findings findings;
    CheckSpelling(findings);
    CheckReferences(entities, findings);
    CheckNumbers(entities, findings);
    CheckTexts(entities, surroundings, findings);
    return findings.Take();
}

}  // namespace Korrund
