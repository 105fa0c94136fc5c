#pragma once

#include <string_view>
#include <tuple>

#include "base/Fields.h"
#include "clientdll/Registered.h"

namespace Korrund {

// Like ReadJson, but an unknown member is an Error. For files and commands of developers and designers.
void ReadJsonStrictly(std::string_view text, const Type& type, void* value);

struct NumbersSection {
    std::string_view name;
    const Type* type;
};
template <class Numbers>
inline const Registered<NumbersSection> numbersSection{{Numbers::Section, &Numbers::RecordType}};

void ReadServerNumbers(const NumbersSection& section, void* numbers);
// Throws an Error that names a number that is missing or that no feature reads.
void CheckServerNumbers();

// Numbers that only the servers use stand in content/data/servers.json. A feature reads its section of that file as a
// record that names it: `static constexpr auto Section = "population";`
template <class Numbers>
const Numbers& ServerNumbers() {
    static const Numbers numbers = [] {
        Numbers read;
        std::ignore = &numbersSection<Numbers>;  // or it wouldn't be registered
        ReadServerNumbers({Numbers::Section, &Numbers::RecordType}, &read);
        return read;
    }();
    return numbers;
}

}  // namespace Korrund
