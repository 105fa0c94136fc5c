/*
 * Maps request names to result names and back, writes bodies as JSON and tells refusals from
 * successes. BodyText walks a type's field or element table and leaves the values to WriteJson.
 * RefusalIn parses an answer and measures its `result` against the terms of the request.
 */
#include "Tovrenn.Contract/Rpc.h"

#include "base/Error.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Korrund {

RECORD(NoBody)
RECORD(RefusedRequest)

namespace {

constexpr std::string_view resultEnding = "Result";
constexpr std::pair<std::string_view, std::string_view> irregularResults[] = {
    {"DeleteMail", "DelMailResult"}, {"RequestProfile", "ProfileResult"}, {"RequestTraining", "RequestMatchResult"}};

}  // namespace

std::string ResultNameOf(std::string_view request) {
    for (const auto& [asked, answered] : irregularResults)
        if (asked == request) return std::string(answered);
    return std::string(request).append(resultEnding);
}

// The table goes first, so "RequestMatchResult" gives "RequestTraining", not "RequestMatch". A
// regular name is a view into `result` and lives no longer than its text.
std::string_view RequestNameOf(std::string_view result) {
    for (const auto& [asked, answered] : irregularResults)
        if (answered == result) return asked;
    return result.ends_with(resultEnding) ? result.substr(0, result.size() - resultEnding.size()) : std::string_view();
}

// The blanks shape only the outermost level; WriteJson isn't given them for nested values.
std::string BodyText(const Type& type, const void* body, const Blanks& blanks) {
    std::string text;
    const auto separate = [&] {
        text.empty() ? text.append(blanks.first) : text.append(",").append(blanks.afterComma);
    };
    // the tables of lists and optionals take mutable pointers, also for reading
    void* const readOnly = const_cast<void*>(body);
    if (type.kind == Kind::Record) {
        for (const Field& field : type.fields) {
            if (field.type->kind == Kind::Optional && !field.type->optional->get(field.In(readOnly))) continue;
            // Must be read before separate(), which may already add a blank. Skipped optionals
            // don't count as first.
            const bool isFirst = text.empty();
            separate();
            WriteJsonText(text, field.name);
            text.append(":").append(isFirst ? blanks.afterFirstColon.value_or(blanks.afterColon) : blanks.afterColon);
            WriteJson(text, *field.type, field.In(body));
        }
        return "{" + text.append(blanks.last) + "}";
    }
    if (type.kind == Kind::List) {
        for (std::size_t i = 0; i < type.list->count(body); i++) {
            separate();
            WriteJson(text, *type.element, type.list->at(readOnly, i));
        }
        return "[" + text.append(blanks.last) + "]";
    }
    WriteJson(text, type, body);
    return text;
}

std::optional<std::string> RefusalIn(const RpcTerms& request, std::string_view answer) {
    const bool isObject = FromJson<RawJson>(answer).text.starts_with('{');
    const auto said = isObject ? FromJson<RPCErrorResult>(answer) : RPCErrorResult();
    const std::string& result = said.result.text;
    // Quotes are removed so that "SUCCEED", true and 1 can all be compared as plain words.
    const std::string word = result.starts_with('"') ? FromJson<std::string>(result) : result;
    if (!request.success) return word == GeneralRefusal ? std::optional(word) : std::nullopt;
    if (result.empty()) throw Error("the response has no \"result\"");
    if (request.anyCase ? SameIgnoringCase(word, *request.success) : word == *request.success) return {};
    // {"result": false, "error": "NO_GOLD"} gives NO_GOLD; without the error it gives "false", and
    // an empty text as result gives the general refusal.
    if (!said.error.empty()) return said.error;
    return word.empty() ? std::string(GeneralRefusal) : word;
}

}  // namespace Korrund
