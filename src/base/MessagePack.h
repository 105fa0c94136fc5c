#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Error.h"
#include "base/Fields.h"

// Values as MessagePack, by their field lists: a record is an array of its members in their order, what is missing is
// nil. Integers take their shortest form; a float or a double keeps its own, whatever its value.

namespace Corvane {

// Where a format differs from its field lists.
struct PackingRules {
    std::vector<const Field*> gaps;     // members that are written as nil
    std::vector<const Type*> neverNil;  // records that can't be missing; any other is read as a fresh one then
};

void PackValue(std::string& out, const Type& type, const void* value, const PackingRules& rules);

template <class T>
void Pack(std::string& out, const T& value, const PackingRules& rules = {}) {
    PackValue(out, *TypeOf<T>(), &value, rules);
}

// Reads one value after the other from bytes that anybody may have written. No room is made for what they only claim
// to hold. Members that a record lacks keep their defaults, and those beyond its last are skipped.
class Unpacker {
public:
    struct RanOut : Error {  // the bytes end inside a value
        RanOut() : Error("the data has run out") {}
    };
    struct Damaged : Error {  // a value of another kind, too large for its member, or no finite number
        using Error::Error;
    };
    static constexpr std::size_t LongestList = 256;

    explicit Unpacker(std::string_view bytes, const PackingRules* rules = nullptr) : bytes_(bytes), rules_(rules) {}

    template <class T>
    T Read() {
        T value{};
        Fill(*TypeOf<T>(), &value);
        return value;
    }
    std::size_t Position() const { return position_; }  // bytes that were read

private:
    struct Head;

    Head ReadHead();
    std::string_view Take(std::uint64_t count);
    std::uint64_t TakeNumber(unsigned bytes);
    void Skip(std::uint64_t values);
    void Fill(const Type& type, void* value);
    void FillNumber(const Head& head, const Type& type, void* value);
    void FillFromArray(std::uint64_t count, const Type& type, void* value);

    std::string_view bytes_;
    const PackingRules* rules_;
    std::size_t position_ = 0;
};

}  // namespace Corvane
