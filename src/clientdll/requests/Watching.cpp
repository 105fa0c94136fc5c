/*
 * Accepts a wish to watch a match whose numbers and flags may arrive either as JSON values or as
 * quoted texts. The body keeps those members as raw JSON, and RequestSpectate converts them one by
 * one into the contract's body for FindMatchToWatch.
 */
#include "clientdll/match/Watching.h"

#include "Tovrenn.Contract/requests/Matches.h"
#include "clientdll/Request.h"

namespace Korrund {

// A RequestSpectateBody whose members may all be texts, as they are when a link sends it.
struct LinkedSpectateBody {
    std::string type;
    RawJson minmedals, maxmedals, pvponly, instance, id;
    FIELDS(LinkedSpectateBody, type, minmedals, maxmedals, pvponly, instance, id)
};
RECORD(LinkedSpectateBody)

namespace {

// Takes off the outer quotes: "12" with its quotes becomes 12, while a bare 12 stays as it is.
// Escapes within a text aren't resolved.
std::string_view Unquoted(const RawJson& json) {
    const std::string_view text = json.text;
    return text.starts_with('"') ? text.substr(1, text.size() - 2) : text;
}

// Invalid values count as missing.
template <class T>
void ReadLinked(const RawJson& json, std::optional<T>& value) {
    try {
        if (!json.text.empty()) ReadJson(Unquoted(json), value);
    } catch (const Error&) {
        // Clears whatever a failed read may have left in the value.
        value.reset();
    }
}

void RequestSpectate(Call& call, const LinkedSpectateBody& body) {
    RequestSpectateBody wish;
    wish.type = body.type;
    wish.id = Unquoted(body.id);
    ReadLinked(body.minmedals, wish.minmedals);
    ReadLinked(body.maxmedals, wish.maxmedals);
    ReadLinked(body.pvponly, wish.pvponly);
    ReadLinked(body.instance, wish.instance);
    FindMatchToWatch(call.Phone(), wish);
}
// Registered under the contract's name but with LinkedSpectateBody, so that quoted values get as
// far as ReadLinked.
const Request requestSpectate(RpcNotice<LinkedSpectateBody>{.name = Requests::RequestSpectate.name}, RequestSpectate);

}  // namespace
}  // namespace Korrund
