/*
 * Looks up a record's fields by name, with linear searches over its table.
 */
#include "base/Fields.h"

#include "base/Text.h"

namespace Corvane {

const Field* Type::Find(std::string_view fieldName) const {
    for (const Field& field : fields)
        if (field.name == fieldName) return &field;
    return nullptr;
}

// Runs when the guess of FindAnyCase misses. An exact name anywhere wins over one that differs
// only in case, so the last loop must stay last.
const Field* Type::Search(std::string_view fieldName, std::size_t from) const {
    for (std::size_t i = from; i < fields.size(); i++)
        if (fields[i].name == fieldName) return &fields[i];
    for (std::size_t i = 0; i < from && i < fields.size(); i++)
        if (fields[i].name == fieldName) return &fields[i];
    for (const Field& field : fields)
        if (SameIgnoringCase(field.name, fieldName)) return &field;
    return nullptr;
}

}  // namespace Corvane
