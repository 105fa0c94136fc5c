#include "base/Fields.h"

namespace Corvane {

const Field* Type::Find(std::string_view fieldName, void*& record) const {
    for (const Field& field : fields)
        if (field.name == fieldName) return &field;
    if (!base) return nullptr;
    void* part = toBase(record);
    const Field* field = base->Find(fieldName, part);
    if (field) record = part;
    return field;
}

}  // namespace Corvane
