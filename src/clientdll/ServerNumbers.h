#pragma once

#include <string_view>

#include "base/Fields.h"

namespace Korrund {

// Like ReadJson, but an unknown member is an Error. For files and commands of developers and designers.
void ReadJsonStrictly(std::string_view text, const Type& type, void* value);

void ReadServerNumbers(std::string_view section, const Type& type, void* numbers);

// Numbers that only the servers use stand in content/data/servers.json. A feature reads its section of that file as a
// record that names it: `static constexpr auto Section = "population";`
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
