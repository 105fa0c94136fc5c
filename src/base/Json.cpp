#include "base/Json.h"

#include <simdjson.h>

#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>

#include "base/Error.h"

namespace Corvane {
namespace {

using simdjson::dom::element;
using simdjson::dom::element_type;

// Where in the text a value stands, built only when an error needs it.
struct Place {
    const Place* outer = nullptr;
    std::string_view member;
    std::size_t index = 0;

    std::string Text() const {
        if (!outer) return {};
        std::string text = outer->Text();
        if (member.empty()) return text + "[" + std::to_string(index) + "]";
        return text.empty() ? std::string(member) : text + "." + std::string(member);
    }
};

[[noreturn]] void Refuse(const Place& place, const element& json, const Type& type) {
    std::string found = simdjson::minify(json);
    if (found.size() > 60) found = found.substr(0, 60) + "…";
    const std::string where = place.Text();
    std::string wanted =
        type.kind == Kind::Integer ? std::to_string(type.size * 8) + "-bit integer" : std::string(type.name);
    throw Error((where.empty() ? "JSON" : where) + ": " + found + " is not a " + wanted);
}

template <class T>
void Put(void* value, T number) {
    std::memcpy(value, &number, sizeof number);
}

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

void ReadInteger(const element& json, const Type& type, void* value, const Place& place) {
    const int bits = type.size * 8;
    if (json.is<std::int64_t>()) {
        const std::int64_t number = json.get<std::int64_t>().value_unsafe();
        const bool fits = type.isSigned
                              ? bits == 64 || std::abs(number + (number < 0)) < (std::int64_t{1} << (bits - 1))
                              : number >= 0 && (bits == 64 || number < (std::int64_t{1} << bits));
        if (fits) return PutInteger(type, value, static_cast<std::uint64_t>(number));
    } else if (json.is<std::uint64_t>()) {
        if (!type.isSigned && bits == 64) return PutInteger(type, value, json.get<std::uint64_t>().value_unsafe());
    } else if (json.is<double>()) {  // 3.0 is 3
        const double number = json.get<double>().value_unsafe();
        const double low = type.isSigned ? -std::ldexp(1.0, bits - 1) : 0;
        const double high = std::ldexp(1.0, type.isSigned ? bits - 1 : bits);
        if (number == std::floor(number) && number >= low && number < high)
            return PutInteger(type, value,
                              number < 0 ? static_cast<std::uint64_t>(static_cast<std::int64_t>(number))
                                         : static_cast<std::uint64_t>(number));
    }
    Refuse(place, json, type);
}

void Read(const element& json, const Type& type, void* value, const Place& place);

void ReadEnum(const element& json, const Type& type, void* value, const Place& place) {
    if (json.type() != element_type::STRING) return ReadInteger(json, type, value, place);
    const std::string_view name = json.get_string().value_unsafe();
    for (const EnumEntry& entry : type.values)
        if (entry.name == name) return PutInteger(type, value, static_cast<std::uint64_t>(entry.value));
    Refuse(place, json, type);
}

void ReadList(const element& json, const Type& type, void* value, const Place& place) {
    if (json.type() != element_type::ARRAY) Refuse(place, json, type);
    const simdjson::dom::array array = json.get_array().value_unsafe();
    const ListOperations& list = *type.list;
    std::size_t count = 0;
    for ([[maybe_unused]] const element& item : array) count++;
    if (list.resize) {
        type.reset(value);
        list.resize(value, count);
    } else if (count > list.count(value)) {
        Refuse(place, json, type);
    }
    std::size_t index = 0;
    for (const element& item : array) {
        Read(item, *type.element, list.at(value, index), Place{&place, {}, index});
        index++;
    }
}

void ReadRecord(const element& json, const Type& type, void* value, const Place& place) {
    if (json.type() != element_type::OBJECT) Refuse(place, json, type);
    std::size_t expected = 0;  // members mostly come in the order of the list
    const simdjson::dom::object object = json.get_object().value_unsafe();
    for (const auto [name, member] : object) {
        void* part = value;
        const Field* field = expected < type.fields.size() && type.fields[expected].name == name
                                 ? &type.fields[expected]
                                 : type.Find(name, part);
        if (!field) continue;
        if (part == value) expected = static_cast<std::size_t>(field - type.fields.data()) + 1;
        Read(member, *field->type, field->In(part), Place{&place, field->name, 0});
    }
    if (type.afterRead) type.afterRead(value, object.begin() == object.end());
}

void Read(const element& json, const Type& type, void* value, const Place& place) {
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
            if (json.get<double>().get(number)) Refuse(place, json, type);
            if (type.size == 8) return Put(value, number);
            if (std::abs(number) > std::numeric_limits<float>::max()) Refuse(place, json, type);
            return Put(value, static_cast<float>(number));
        }
        case Kind::Text:
            if (json.type() != element_type::STRING) Refuse(place, json, type);
            *static_cast<std::string*>(value) = json.get_string().value_unsafe();
            return;
        case Kind::List:
            return ReadList(json, type, value, place);
        case Kind::Optional: {
            void* inner = type.optional->get(value);
            return Read(json, *type.element, inner ? inner : type.optional->create(value), place);
        }
        case Kind::Record:
            return ReadRecord(json, type, value, place);
        case Kind::RawJson:
            return;
    }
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

template <class T>
void WriteNumber(std::string& out, T number) {
    char digits[32];
    out.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}

}  // namespace

void ReadJson(std::string_view text, const Type& type, void* value) {
    // A record's own code may read JSON while one is being read, so the parser is only kept for the outermost call.
    static thread_local simdjson::dom::parser kept;
    static thread_local bool inUse = false;
    simdjson::dom::parser own;
    const bool outermost = !inUse;
    struct Use {
        bool outermost;
        ~Use() {
            if (outermost) inUse = false;
        }
    } use{outermost};
    inUse = true;
    element json;
    if (const auto error = (outermost ? kept : own).parse(text.data(), text.size()).get(json))
        throw Error(std::string("JSON: ") + simdjson::error_message(error));
    Read(json, type, value, {});
}

void WriteJson(std::string& out, const Type& type, const void* value) {
    switch (type.kind) {
        case Kind::Bool:
            out += Get<bool>(value) ? "true" : "false";
            return;
        case Kind::Integer:
        case Kind::Enum:
            return type.isSigned ? WriteNumber(out, GetSigned(type, value))
                                 : WriteNumber(out, GetUnsigned(type, value));
        case Kind::Float:
            return type.size == 4 ? WriteJsonNumber(out, Get<float>(value)) : WriteJsonNumber(out, Get<double>(value));
        case Kind::Text:
            return WriteJsonText(out, *static_cast<const std::string*>(value));
        case Kind::RawJson: {
            const std::string& text = static_cast<const RawJson*>(value)->text;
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
            char before = '{';
            EachField(type, const_cast<void*>(value), [&](const Field& field, void* part) {
                out += before;
                before = ',';
                out += '"';
                out += field.name;
                out += "\":";
                WriteJson(out, *field.type, field.In(part));
            });
            if (before == '{') out += '{';
            out += '}';
            return;
        }
    }
}

void WriteJsonText(std::string& out, std::string_view text) {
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
    std::isfinite(number) ? WriteNumber(out, number) : void(out += "null");
}

void WriteJsonNumber(std::string& out, float number) {
    std::isfinite(number) ? WriteNumber(out, number) : void(out += "null");
}

}  // namespace Corvane
