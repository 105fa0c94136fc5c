#pragma once

#include <string_view>

#include "base/Fields.h"

namespace Korrund {

// As ReadJson, but a member that the record doesn't have is an Error. For what developers and designers write.
void ReadJsonStrictly(std::string_view text, const Corvane::Type& type, void* value);

void ReadServerNumbers(std::string_view section, const Corvane::Type& type, void* numbers);

// What only the servers know stands in content/data/servers.json. A feature reads its section of that file as a record
// that names it: `static constexpr auto Section = "population";`
template <class Numbers>
const Numbers& ServerNumbers() {
    static const Numbers numbers = [] {
        Numbers read;
        ReadServerNumbers(Numbers::Section, Numbers::RecordType, &read);
        return read;
    }();
    return numbers;
}

}  // namespace Korrund
