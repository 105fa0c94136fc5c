/*
 * Turns JSON into C++ values and back, guided at run time by Type descriptions. Reading parses the
 * whole text with simdjson and then descends through ReadJson(), which calls itself again for list
 * items, record members and optional contents. Values are passed as untyped pointers, so the Type
 * must describe exactly the object behind the pointer. Each level adds a JsonPlace on the stack,
 * which becomes text only when a value is refused. Refusal throws, and what was read before it
 * stays in the target. Writing makes the same descent and appends to one string.
 */
#include "base/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

#include "base/Error.h"
#include "base/JsonElement.h"

namespace Corvane {
namespace {

using simdjson::dom::element;
using simdjson::dom::element_type;

// Integers are named by their width, as in "32-bit integer", other types by their own name.
[[noreturn]] void Refuse(const JsonPlace& place, const element& json, const Type& type) {
    RefuseJson(json,
               type.kind == Kind::Integer ? std::to_string(type.size * 8) + "-bit integer" : std::string(type.name),
               place);
}

// Copies exactly sizeof(T) bytes, so callers must cast to the width of the target first.
template <class T>
void Put(void* value, T number) {
    std::memcpy(value, &number, sizeof number);
}

// Keeps the low bytes only, so the range must have been checked before. Signed numbers pass
// through too: -1 arrives as all ones, and its lowest byte, 0xff, is -1 again in an 8-bit field.
void PutInteger(const Type& type, void* value, std::uint64_t bits) {
    switch (type.size) {
        case 1:
            return Put(value, static_cast<std::uint8_t>(bits));
        case 2:
            return Put(value, static_cast<std::uint16_t>(bits));
        case 4:
            return Put(value, static_cast<std::uint32_t>(bits));
        default:
            return Put(value, bits);
    }
}

void ReadInteger(const element& json, const Type& type, void* value, const JsonPlace& place) {
    const int bits = type.size * 8;
    if (json.is<std::int64_t>()) {
        const std::int64_t number = json.get<std::int64_t>().value_unsafe();
        // Adding 1 to negative numbers makes the lopsided signed range symmetric. For 8 bits, -128
        // becomes -127 and passes the test against 128, while -129 becomes -128 and fails. 64 bits
        // are handled before the shift, since shifting by the full width is undefined.
        const bool fits = type.isSigned
                              ? bits == 64 || std::abs(number + (number < 0)) < (std::int64_t{1} << (bits - 1))
                              : number >= 0 && (bits == 64 || number < (std::int64_t{1} << bits));
        if (fits) return PutInteger(type, value, static_cast<std::uint64_t>(number));
    } else if (json.is<std::uint64_t>()) {
        // Reached only by numbers above the signed 64-bit maximum, which no other integer type can
        // hold.
        if (!type.isSigned && bits == 64) return PutInteger(type, value, json.get<std::uint64_t>().value_unsafe());
    } else if (json.is<double>()) {  // integers may be written as 3.0
        const double number = json.get<double>().value_unsafe();
        const double low = type.isSigned ? -std::ldexp(1.0, bits - 1) : 0;
        const double high = std::ldexp(1.0, type.isSigned ? bits - 1 : bits);
        // The upper bound is excluded because 2^64 is exact as a double, but 2^64 - 1 is not.
        // Negative numbers are cast through the signed type, as converting them straight to
        // unsigned is undefined.
        if (number == std::floor(number) && number >= low && number < high)
            return PutInteger(type, value,
                              number < 0 ? static_cast<std::uint64_t>(static_cast<std::int64_t>(number))
                                         : static_cast<std::uint64_t>(number));
    }
    Refuse(place, json, type);
}

void ReadEnum(const element& json, const Type& type, void* value, const JsonPlace& place) {
    // Numbers are accepted as well as names, and are checked only against the size of the type,
    // not against its entries.
    if (json.type() != element_type::STRING) return ReadInteger(json, type, value, place);
    const std::string_view name = json.get_string().value_unsafe();
    for (const EnumEntry& entry : type.values)
        if (entry.name == name) return PutInteger(type, value, static_cast<std::uint64_t>(entry.value));
    Refuse(place, json, type);
}

void ReadList(const element& json, const Type& type, void* value, const JsonPlace& place) {
    if (json.type() != element_type::ARRAY) Refuse(place, json, type);
    const simdjson::dom::array array = json.get_array().value_unsafe();
    const ListOperations& list = *type.list;
    const std::size_t count = array.size();  // simdjson counts up to 16 million
    // Lists that can grow take the size of the array. The others have a fixed size: a longer array
    // is refused, and a shorter one leaves the remaining elements as they were.
    if (list.resize) {
        type.reset(value);
        list.resize(value, count);
    } else if (count > list.count(value)) {
        Refuse(place, json, type);
    }
    std::size_t index = 0;
    for (const element& item : array) {
        // The count stops at its limit for huge arrays while the loop goes on, so this keeps it
        // from writing behind the last element.
        if (index == count) Refuse(place, json, type);
        ReadJson(item, *type.element, list.at(value, index), JsonPlace{&place, {}, index});
        index++;
    }
}

void ReadRecord(const element& json, const Type& type, void* value, const JsonPlace& place) {
    if (json.type() != element_type::OBJECT) Refuse(place, json, type);
    const simdjson::dom::object object = json.get_object().value_unsafe();
    std::size_t next = 0;
    for (const auto [name, member] : object) {
        const Field* field = type.FindAnyCase(name, next);
        // Members that the type doesn't know are skipped. Fields that the JSON doesn't mention
        // keep their value, and if a member comes twice, the later one is read over the earlier.
        if (!field) continue;
        // Passes on the position behind the field just found, which is the right one when the
        // members come in the order of the fields.
        next = static_cast<std::size_t>(field - type.fields.data()) + 1;
        ReadJson(member, *field->type, field->In(value), JsonPlace{&place, field->name, 0});
    }
    // Runs after all members are in place, and is told whether the object was empty. A null never
    // gets here, as ReadJson() resets the value instead.
    if (type.afterRead) type.afterRead(value, object.begin() == object.end());
}

template <class T>
T Get(const void* value) {
    T number;
    std::memcpy(&number, value, sizeof number);
    return number;
}

std::uint64_t GetUnsigned(const Type& type, const void* value) {
    switch (type.size) {
        case 1:
            return Get<std::uint8_t>(value);
        case 2:
            return Get<std::uint16_t>(value);
        case 4:
            return Get<std::uint32_t>(value);
        default:
            return Get<std::uint64_t>(value);
    }
}

// The signed types matter for widening: the byte 0xff becomes -1 here, but 255 in GetUnsigned().
std::int64_t GetSigned(const Type& type, const void* value) {
    switch (type.size) {
        case 1:
            return Get<std::int8_t>(value);
        case 2:
            return Get<std::int16_t>(value);
        case 4:
            return Get<std::int32_t>(value);
        default:
            return Get<std::int64_t>(value);
    }
}

template <class T, class... Format>
void WriteNumber(std::string& out, T number, Format... format) {
    // Without a precision, to_chars writes the shortest digits that read back as the same number.
    // Even -1.7976931348623157e+308 needs just 24 characters, so the result isn't checked for lack
    // of room.
    char digits[32];
    out.append(digits, std::to_chars(digits, digits + sizeof digits, number, format...).ptr);
}

}  // namespace

// Builds the path from the outside in, by recursion. The outermost place has no text, an empty
// member marks a list item, and a dot is put only behind existing text: "units", then "units[3]",
// then "units[3].name".
std::string JsonPlace::Text() const {
    if (!outer) return {};
    std::string text = outer->Text();
    if (member.empty()) return text + "[" + std::to_string(index) + "]";
    return text.empty() ? std::string(member) : text + "." + std::string(member);
}

void RefuseJson(const element& json, std::string_view wanted, const JsonPlace& place) {
    std::string found = simdjson::minify(json);
    if (found.size() > 60) found = found.substr(0, 60) + "…";
    const std::string where = place.Text();
    throw Error((where.empty() ? "JSON" : where) + ": " + found + " is not a " + std::string(wanted));
}

namespace {

// Finds the position of a syntax error: simdjson reports the kind of error, but not the place.
class SyntaxWalk {
public:
    explicit SyntaxWalk(std::string_view text) : text_(text) {}

    std::size_t ErrorLine() {
        if (Value(0)) Blanks();
        return static_cast<std::size_t>(std::ranges::count(text_.substr(0, at_), '\n')) + 1;
    }

private:
    void Blanks() { at_ = std::min(text_.find_first_not_of(" \t\r\n", at_), text_.size()); }
    // Skips blanks even if the character doesn't match, so at_ then stands on the next visible
    // character.
    bool Take(char c) {
        Blanks();
        if (at_ == text_.size() || text_[at_] != c) return false;
        at_++;
        return true;
    }
    bool Text() {
        if (!Take('"')) return false;
        // A backslash also skips the character behind it, so an escaped quote doesn't end the
        // text.
        for (; at_ < text_.size() && text_[at_] != '"' && text_[at_] != '\n'; at_++)
            if (text_[at_] == '\\') at_++;
        // A backslash at the very end pushes at_ beyond the text, and Take() recognises the end
        // only by equality.
        at_ = std::min(at_, text_.size());
        return Take('"');
    }
    bool Value(int depth) {
        // Limits the recursion, so that deep nesting can't use up the stack.
        if (depth > 1000) return false;
        // Objects and arrays share this loop and differ only in the name and colon before each
        // value. Take() has also skipped the blanks by the time the loop ends, which the code
        // below relies on.
        for (const char* ends : {"{}", "[]"}) {
            if (!Take(ends[0])) continue;
            if (Take(ends[1])) return true;
            do {
                if (ends[0] == '{' && !(Text() && Take(':'))) return false;
                if (!Value(depth + 1)) return false;
            } while (Take(','));
            return Take(ends[1]);
        }
        if (at_ < text_.size() && text_[at_] == '"') return Text();
        const std::size_t start = at_;  // a number, true, false or null
        at_ = std::min(text_.find_first_of(" \t\r\n,:{}[]\"", at_), text_.size());
        // An empty run means that a value is missing, as before the closing bracket in "[1,]".
        return at_ > start;
    }

    std::string_view text_;
    std::size_t at_ = 0;
};

// Replaces invalid UTF-8, which links may bring, by question marks. Otherwise the JSON couldn't be read again.
std::string ReplaceBadBytes(std::string_view text) {
    std::string good;
    while (!text.empty()) {
        // Tries 1 to 4 bytes, the lengths a UTF-8 character can have, until they are valid on
        // their own.
        std::size_t size = 1;  // size of the next character
        while (size < std::min<std::size_t>(text.size(), 4) && !simdjson::validate_utf8(text.data(), size)) size++;
        const bool isGood = simdjson::validate_utf8(text.data(), size);
        good += isGood ? text.substr(0, size) : "?";
        // Only one byte is dropped after a failure, so good characters behind it survive: 0xff
        // followed by "a" becomes "?a".
        text.remove_prefix(isGood ? size : 1);
    }
    return good;
}

}  // namespace

// The element points into the parser's memory. The parser must outlive it and must not parse
// anything else while it is in use.
element ParseJson(simdjson::dom::parser& parser, std::string_view text) {
    element json;
    if (const auto error = parser.parse(text.data(), text.size()).get(json))
        throw Error("JSON, line " + std::to_string(SyntaxWalk(text).ErrorLine()) + ": " +
                    simdjson::error_message(error));
    return json;
}

void ReadJson(const element& json, const Type& type, void* value, const JsonPlace& place) {
    // Comes before the test for null, because raw JSON keeps a null as the text "null" and isn't
    // reset.
    if (type.kind == Kind::RawJson) {
        static_cast<RawJson*>(value)->text = simdjson::minify(json);
        return;
    }
    if (json.is_null()) return type.reset(value);
    switch (type.kind) {
        case Kind::Bool:
            if (json.type() != element_type::BOOL) Refuse(place, json, type);
            return Put(value, json.get_bool().value_unsafe());
        case Kind::Integer:
            return ReadInteger(json, type, value, place);
        case Kind::Enum:
            return ReadEnum(json, type, value, place);
        case Kind::Float: {
            double number;
            // Whole numbers are accepted too, so 3 is read as 3.0.
            if (json.get<double>().get(number)) Refuse(place, json, type);
            if (type.size == 8) return Put(value, number);
            // A number such as 1e39 is finite as a double but too large for a float.
            if (!std::isfinite(static_cast<float>(number))) Refuse(place, json, type);
            return Put(value, static_cast<float>(number));
        }
        case Kind::Text:
            if (json.type() != element_type::STRING) Refuse(place, json, type);
            *static_cast<std::string*>(value) = json.get_string().value_unsafe();
            return;
        case Kind::List:
            return ReadList(json, type, value, place);
        case Kind::Optional: {
            // A value that is already there is read into, so record fields missing from the JSON
            // keep their contents. A new one is created only if there is none.
            void* inner = type.optional->get(value);
            return ReadJson(json, *type.element, inner ? inner : type.optional->create(value), place);
        }
        case Kind::Record:
            return ReadRecord(json, type, value, place);
        case Kind::RawJson:
            return;
    }
}

void ReadJson(std::string_view text, const Type& type, void* value) {
    // Reused by the outermost call only, because AfterRead() of a record may read other JSON.
    static thread_local simdjson::dom::parser kept;
    static thread_local bool inUse = false;
    simdjson::dom::parser own;
    // A nested call finds the flag set and uses its own parser, since parsing with the kept one
    // would overwrite the document that the outer call is still walking through.
    const bool outermost = !inUse;
    struct Use {
        bool outermost;
        // Clears the flag even when reading throws. Otherwise this thread would never use the kept
        // parser again. Nested calls leave it to the outermost one.
        ~Use() {
            if (outermost) inUse = false;
        }
    } use{outermost};
    inUse = true;
    ReadJson(ParseJson(outermost ? kept : own, text), type, value, {});
}

void WriteJson(std::string& out, const Type& type, const void* value) {
    switch (type.kind) {
        case Kind::Bool:
            out += Get<bool>(value) ? "true" : "false";
            return;
        case Kind::Integer:
        case Kind::Enum:
            // Enums are written as numbers, which ReadEnum() accepts as well as names.
            return type.isSigned ? WriteNumber(out, GetSigned(type, value))
                                 : WriteNumber(out, GetUnsigned(type, value));
        case Kind::Float:
            // Floats keep their own overload: 0.1f is written as 0.1, but widened to double it
            // would be 0.10000000149011612.
            return type.size == 4 ? WriteJsonNumber(out, Get<float>(value)) : WriteJsonNumber(out, Get<double>(value));
        case Kind::Text:
            return WriteJsonText(out, *static_cast<const std::string*>(value));
        case Kind::RawJson: {
            const std::string& text = static_cast<const RawJson*>(value)->text;
            // An empty text would leave a gap in the output and make it invalid JSON.
            out += text.empty() ? "null" : text;
            return;
        }
        case Kind::Optional: {
            const void* inner = type.optional->get(const_cast<void*>(value));
            if (!inner) {
                out += "null";
                return;
            }
            return WriteJson(out, *type.element, inner);
        }
        case Kind::List: {
            out += '[';
            const std::size_t count = type.list->count(value);
            for (std::size_t i = 0; i < count; i++) {
                if (i) out += ',';
                WriteJson(out, *type.element, type.list->at(const_cast<void*>(value), i));
            }
            out += ']';
            return;
        }
        case Kind::Record: {
            // Serves as opening brace for the first field and as comma for the later ones. If it
            // is still a brace after the loop, there were no fields, and the opening one has yet
            // to be written.
            char before = '{';
            for (const Field& field : type.fields) {
                out += before;
                before = ',';
                out += '"';
                // Written without escaping, so field names must not contain quotes, backslashes or
                // control characters.
                out += field.name;
                out += "\":";
                WriteJson(out, *field.type, field.In(value));
            }
            if (before == '{') out += '{';
            out += '}';
            return;
        }
    }
}

void WriteJsonText(std::string& out, std::string_view text) {
    // Calls itself at most once, as the replaced text is valid.
    if (!simdjson::validate_utf8(text)) return WriteJsonText(out, ReplaceBadBytes(text));
    out += '"';
    for (const char c : text) {
        switch (c) {
            case '"':
                out += "\\\"";
                break;
            case '\\':
                out += "\\\\";
                break;
            case '\n':
                out += "\\n";
                break;
            case '\r':
                out += "\\r";
                break;
            case '\t':
                out += "\\t";
                break;
            default:
                if (static_cast<unsigned char>(c) < 0x20) {
                    constexpr char hex[] = "0123456789abcdef";
                    out += "\\u00";
                    out += hex[c >> 4];
                    out += hex[c & 15];
                } else {
                    out += c;
                }
        }
    }
    out += '"';
}

void WriteJsonNumber(std::string& out, double number) {
    // JSON has no infinity or NaN. The null makes ReadJson() reset the value when it is read
    // again.
    if (!std::isfinite(number)) {
        out += "null";
    } else if (std::abs(number) < 1e18) {
        WriteNumber(out, number);
    } else {  // without an exponent it would be read as an integer, for which it may be too large
        WriteNumber(out, number, std::chars_format::scientific);
    }
}

void WriteJsonNumber(std::string& out, float number) {
    // Needs no branch for large numbers: a float takes at most nine digits, so the form with an
    // exponent is the shorter one there and to_chars picks it by itself.
    std::isfinite(number) ? WriteNumber(out, number) : void(out += "null");
}

}  // namespace Corvane
