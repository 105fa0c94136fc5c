/*
 * Packs values by walking their Type descriptions, and fills values from bytes along the same
 * descriptions. PackValue chooses the form by kind and recurses into members and elements;
 * integers and long sizes share PutNarrowest. When reading, Fill decodes one first byte with
 * ReadHead, then takes the contents itself or hands them to FillNumber or FillFromArray. Surplus
 * values go through Skip, so that position_ ends behind the whole array. Every byte is read
 * through Take, which checks the bounds.
 */
#include "base/MessagePack.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

namespace Corvane {
namespace {

static_assert(std::endian::native == std::endian::little, "integers of any size are copied by their first bytes");

// First bytes of values. Where a value has several widths, this is the narrowest; the next code is twice as wide.
enum Code : std::uint8_t {
    FixMap = 0x80,
    FixArray = 0x90,
    FixText = 0xa0,
    Nil = 0xc0,
    False = 0xc2,
    True = 0xc3,
    Bytes8 = 0xc4,
    Extension8 = 0xc7,
    Float32 = 0xca,
    Float64 = 0xcb,
    Unsigned8 = 0xcc,
    Signed8 = 0xd0,
    FixExtension = 0xd4,
    Text8 = 0xd9,
    Array16 = 0xdc,
    Map16 = 0xde,
    FixNegative = 0xe0
};

// Writes a first byte and that many bytes of the number, the most significant first.
void Put(std::string& out, std::uint64_t code, std::uint64_t number = 0, unsigned bytes = 0) {
    // Only the low byte of `code` is kept, which lets PutInteger pass a small negative number as
    // its own code: -1 becomes 0xFF. `bytes` may be 8 at most.
    char all[9] = {static_cast<char>(code)};
    for (unsigned i = 0; i < bytes; i++) all[bytes - i] = static_cast<char>(number >> 8 * i);
    out.append(all, 1 + bytes);
}

// Writes the narrowest form that holds the number, starting at `least` bytes.
void PutNarrowest(std::string& out, Code narrowest, unsigned least, std::uint64_t number, std::uint64_t bits) {
    // Each step doubles the width. The number 300 needs 9 bits: 8 are too few, 16 are enough, so
    // step is 1 and Unsigned8 becomes 0xCD, followed by two bytes.
    unsigned step = 0;
    while ((8 * least << step) < bits) step++;
    Put(out, narrowest + step, number, least << step);
}

void PutCount(std::string& out, std::size_t count) {
    count < 16 ? Put(out, FixArray + count) : PutNarrowest(out, Array16, 2, count, std::bit_width(count));
}

std::int64_t SignExtended(std::uint64_t number, unsigned bytes) {
    // Shifts the sign bit to the top and back, which fills the upper bits with copies of it: 0xFE
    // in one byte becomes -2. `bytes` must be from 1 to 8, as a shift by 64 is undefined.
    return static_cast<std::int64_t>(number << (64 - 8 * bytes)) >> (64 - 8 * bytes);
}

void PutInteger(std::string& out, const Type& type, const void* value) {
    std::uint64_t number = 0;
    std::memcpy(&number, value, type.size);
    // A number that isn't negative takes the unsigned forms even if its type is signed; FillNumber
    // accepts both.
    if (!type.isSigned || SignExtended(number, type.size) >= 0)
        return number < FixMap ? Put(out, number) : PutNarrowest(out, Unsigned8, 1, number, std::bit_width(number));
    number = static_cast<std::uint64_t>(SignExtended(number, type.size));
    // ~number is the magnitude less one, and the added bit is the sign. -32 gives 31 and fits the
    // first byte; -129 gives 128, which needs 8 + 1 bits and so two bytes.
    ~number < 32 ? Put(out, number) : PutNarrowest(out, Signed8, 1, number, std::bit_width(~number) + 1);
}

}  // namespace

void PackValue(std::string& out, const Type& type, const void* value) {
    switch (type.kind) {
        case Kind::Bool:
            return Put(out, *static_cast<const bool*>(value) ? True : False);
        case Kind::Integer:
        case Kind::Enum:
            return PutInteger(out, type, value);
        case Kind::Float: {
            std::uint64_t bits = 0;
            std::memcpy(&bits, value, type.size);
            return Put(out, type.size == sizeof(float) ? Float32 : Float64, bits, type.size);
        }
        case Kind::Text: {
            const auto& text = *static_cast<const std::string*>(value);
            const std::size_t size = text.size();
            size < 32 ? Put(out, FixText + size) : PutNarrowest(out, Text8, 1, size, std::bit_width(size));
            out += text;
            return;
        }
        case Kind::Record:
            PutCount(out, type.fields.size());
            for (const Field& field : type.fields) PackValue(out, *field.type, field.In(value));
            return;
        case Kind::List: {
            const std::size_t count = type.list->count(value);
            PutCount(out, count);
            // The accessor takes a mutable pointer, though the elements are only read here.
            for (std::size_t i = 0; i < count; i++)
                PackValue(out, *type.element, type.list->at(const_cast<void*>(value), i));
            return;
        }
        case Kind::Optional: {
            const void* held = type.optional->get(const_cast<void*>(value));
            return held ? PackValue(out, *type.element, held) : Put(out, Nil);
        }
        case Kind::RawJson:
            throw Error("JSON can't be packed");
    }
}

// --- reading

// The first byte of a value, decoded.
struct Unpacker::Head {
    // Negative holds the number sign-extended to 64 bits, and Real the bits of a double even if a
    // float was read, so the original width no longer matters.
    enum Form { Missing, Flag, Natural, Negative, Real, Text, Array, Map, Bytes } form;
    std::uint64_t number = 0;  // the value's bits, or the number of bytes or values that follow
};

std::string_view Unpacker::Take(std::uint64_t count) {
    // Compares with what is left instead of adding to position_, so a huge declared size can't
    // overflow. position_ never passes the end, so the difference can't wrap.
    if (count > bytes_.size() - position_) throw RanOut();
    position_ += count;
    return bytes_.substr(position_ - count, count);
}

std::uint64_t Unpacker::TakeNumber(unsigned bytes) {
    std::uint64_t number = 0;
    for (const char byte : Take(bytes)) number = number << 8 | static_cast<std::uint8_t>(byte);
    return number;
}

// The tests go through the codes in ascending order, so each needs only its upper bound;
// reordering them would break this.
Unpacker::Head Unpacker::ReadHead() {
    const std::uint64_t code = TakeNumber(1);
    const auto signedOf = [](std::uint64_t number, unsigned bytes) {
        const std::int64_t value = SignExtended(number, bytes);
        return Head{value < 0 ? Head::Negative : Head::Natural, static_cast<std::uint64_t>(value)};
    };
    if (code < FixMap || code >= FixNegative) return signedOf(code, 1);
    // A map counts keys and values separately, so three pairs are six values to skip.
    if (code < FixArray) return {Head::Map, 2 * (code - FixMap)};
    if (code < FixText) return {Head::Array, code - FixArray};
    if (code < Nil) return {Head::Text, code - FixText};
    if (code == Nil) return {Head::Missing};
    if (code < False) throw Damaged("no value begins so");
    if (code < Bytes8) return {Head::Flag, code == True};
    // The distance from the narrowest code gives the width of the size: 0xC5 is one above Bytes8,
    // so 1 << 1 = 2 bytes follow.
    if (code < Extension8) return {Head::Bytes, TakeNumber(1 << (code - Bytes8))};
    // One more byte holds the extension's type and is skipped with its data.
    if (code < Float32) return {Head::Bytes, TakeNumber(1 << (code - Extension8)) + 1};
    if (code == Float32) {
        const double widened = std::bit_cast<float>(static_cast<std::uint32_t>(TakeNumber(4)));
        return {Head::Real, std::bit_cast<std::uint64_t>(widened)};
    }
    if (code == Float64) return {Head::Real, TakeNumber(8)};
    if (code < Signed8) return {Head::Natural, TakeNumber(1 << (code - Unsigned8))};
    if (code < FixExtension) return signedOf(TakeNumber(1 << (code - Signed8)), 1 << (code - Signed8));
    // The size is in the code itself: 0xD6 means 1 << 2 = 4 bytes of data, and 5 with the type.
    if (code < Text8) return {Head::Bytes, (1u << (code - FixExtension)) + 1};
    if (code < Array16) return {Head::Text, TakeNumber(1 << (code - Text8))};
    if (code < Map16) return {Head::Array, TakeNumber(2 << (code - Array16))};
    return {Head::Map, 2 * TakeNumber(2 << (code - Map16))};
}

// Adds nested values to the counter instead of recursing, so deep nesting uses no stack. At an
// array of two, 1 becomes 3, and 2 are left once the array itself is counted off.
void Unpacker::Skip(std::uint64_t values) {
    for (; values > 0; values--) {
        const Head head = ReadHead();
        if (head.form == Head::Text || head.form == Head::Bytes) Take(head.number);
        if (head.form == Head::Array || head.form == Head::Map) values += head.number;
    }
}

void Unpacker::Fill(const Type& type, void* value) {
    const std::size_t start = position_;
    const Head head = ReadHead();
    const bool isCompound = type.kind == Kind::Record || type.kind == Kind::List;
    // Nil leaves the value as it was. Numbers and flags don't accept it and end in the error of
    // FillNumber.
    if (head.form == Head::Missing && (isCompound || type.kind == Kind::Text || type.kind == Kind::Optional)) {
        if (rules_ && std::ranges::count(rules_->neverNil, &type))
            throw Damaged("typecode is null, struct not supported");
    } else if (type.kind == Kind::Optional) {
        // Steps back so that the element's own Fill decodes the same first byte.
        position_ = start;
        Fill(*type.element, type.optional->create(value));
    } else if (isCompound && head.form == Head::Array) {
        FillFromArray(head.number, type, value);
    } else if (type.kind == Kind::Text && head.form == Head::Text) {
        *static_cast<std::string*>(value) = Take(head.number);
    } else if (type.kind == Kind::Bool && head.form == Head::Flag) {
        *static_cast<bool*>(value) = head.number != 0;
    } else {
        // Mismatches of any other kind land here too and are refused there.
        FillNumber(head, type, value);
    }
}

void Unpacker::FillNumber(const Head& head, const Type& type, void* value) {
    const bool isNegative = head.form == Head::Negative, isWhole = isNegative || head.form == Head::Natural;
    if ((type.kind == Kind::Integer || type.kind == Kind::Enum) && isWhole) {
        // A signed type needs a bit for the sign: 200 takes 8 + 1 bits and is refused for one
        // byte, while -128 takes 7 + 1 and fits.
        const auto bits = static_cast<int>(std::bit_width(isNegative ? ~head.number : head.number)) + type.isSigned;
        if (bits > 8 * type.size || (isNegative && !type.isSigned)) throw Damaged("a number doesn't fit");
        std::memcpy(value, &head.number, type.size);
        return;
    }
    if (type.kind != Kind::Float || (!isWhole && head.form != Head::Real))
        throw Damaged("this is no " + std::string(type.name));
    double number = isWhole ? static_cast<double>(head.number) : std::bit_cast<double>(head.number);
    if (isNegative) number = static_cast<double>(static_cast<std::int64_t>(head.number));
    if (type.size == sizeof(float))
        number = *static_cast<float*>(value) = static_cast<float>(number);
    else
        *static_cast<double*>(value) = number;
    // Checked after narrowing, because a finite double such as 1e300 becomes infinite as a float.
    // The value has been written by then.
    if (!std::isfinite(number)) throw Damaged("a number isn't finite");
}

void Unpacker::FillFromArray(std::uint64_t count, const Type& type, void* value) {
    std::size_t i = 0;
    if (type.kind == Kind::Record) {
        for (; i < std::min(count, type.fields.size()); i++) Fill(*type.fields[i].type, type.fields[i].In(value));
    } else if (type.list->insert) {
        // Refused before the first insert. Below the limit, elements are inserted one at a time,
        // so a list that is cut short throws at its first absent element.
        if (count > LongestList) throw Damaged("a list is too long");
        for (; i < count; i++) Fill(*type.element, type.list->insert(value, i));
    } else {
        // Without `insert` the number of elements is fixed: absent ones keep their values, surplus
        // ones are skipped.
        for (; i < std::min(count, type.list->count(value)); i++) Fill(*type.element, type.list->at(value, i));
    }
    Skip(count - i);
}

}  // namespace Corvane
