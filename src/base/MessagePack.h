#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Error.h"
#include "base/Fields.h"

// Writes values as MessagePack, by their field lists: a record is an array of its members in order, a missing value is
// nil. Integers take their shortest form; floats and doubles keep their width.

namespace Corvane {

// What a file format demands of those who read it.
struct PackingRules {
    std::vector<const Type*> neverNil;  // records for which nil is an error; others keep their defaults
};

void PackValue(std::string& out, const Type& type, const void* value);

template <class T>
void Pack(std::string& out, const T& value) {
    PackValue(out, *TypeOf<T>(), &value);
}

// Reads values from untrusted bytes. No memory is allocated for sizes that are only declared. Members that a record
// lacks keep their defaults, and those beyond its last are skipped.
class Unpacker {
public:
    struct RanOut : Error {  // the bytes end inside a value
        RanOut() : Error("MessagePack: unexpected end of the data") {}
    };
    struct Damaged : Error {  // a value of the wrong kind, too large for its member, or not a finite number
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
    std::size_t Position() const { return position_; }  // number of bytes that were read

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
