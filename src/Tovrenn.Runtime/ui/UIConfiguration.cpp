#include "Tovrenn.Runtime/ui/UIConfiguration.h"

#include <algorithm>
#include <limits>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/ClanColors.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::string Grouped(std::int64_t number) {
    return Format("{0:N0}", number);
}

struct Unit {
    std::string_view textId, format;  // `format` is used while the texts aren't loaded
    std::int64_t seconds;
};
constexpr Unit units[] = {{"timeformat_days", "{0:0}d", 86400},
                          {"timeformat_hours", "{0:0}h", 3600},
                          {"timeformat_minutes", "{0:0}min", 60},
                          {"timeformat_seconds", "{0:0}s", 1}};

std::string FormatUnit(const Unit& unit, std::int64_t number, bool withSymbol) {
    if (!withSymbol) return std::to_string(number);
    const std::string text = Localisation::GetLocaleText("gui", unit.textId);
    return Format(text == unit.textId ? unit.format : text, number);
}

struct Resource {
    EntityId id;  // id of its item; 0 when it isn't an item
    std::int64_t type;
    std::string_view pattern;      // {0} is the amount, {1} the name
    std::string_view table, name;  // of the text with its name
};
constexpr Resource resources[] = {
    {50, 0, "<sprite=4> {0}", "", ""},
    {51, 1, "<sprite=5> {0}", "", ""},
    {112, 2, "<sprite=6> {0}", "", ""},
    {113, 3, "{0} {1}", "item", "medals_name"},
    {366, 4, "{0} {1}", "item", "stars_resource_name"},
    {1876792814, 6, "{0} {1}", "gui", "battle_tokens"},
    {2993683733, 7, "<sprite=7> {0}", "", ""},
    {925202887, 10, "{0} {1}", "gui", "mastery_info_xp_boosters"},
    {318513540, 11, "{0} {1}", "item", "ticket_name"},
    {0, 3197213957, "{0} {1}", "gui", "lobby_cards"},
};

}  // namespace

std::string UIConfiguration::GetFormatedTimeSpan(std::int64_t milliseconds, bool withSymbols) {
    if (milliseconds < 0) return "-";
    const std::int64_t seconds = milliseconds / 1000;
    const Unit* unit = std::begin(units);
    while (seconds < unit->seconds && unit->seconds > 1) unit++;
    std::string text = FormatUnit(*unit, seconds / unit->seconds, withSymbols);
    if (unit->seconds == 1) return text;
    const Unit& next = unit[1];
    const std::int64_t rest = seconds % unit->seconds / next.seconds;
    return rest ? text + " " + FormatUnit(next, rest, withSymbols) : text;
}

std::string UIConfiguration::GetFormatedTime(Time time) {
    return Format("{0:t}", time);
}

std::string UIConfiguration::FormatLocalDate(Time time) {
    const Time now = PluginManager::ServerTime();
    const Date today = now.Local();
    // Starts from noon, because a day with a change of the clocks has 23 or 25 hours.
    const Date yesterday = now.AddSeconds((12 - today.hour) * 3600.0 - 86400).Local();
    const Date date = time.Local();
    if (date.SameDay(today)) return Localisation::GetLocaleText("gui", "chat_today");
    if (date.SameDay(yesterday)) return Localisation::GetLocaleText("gui", "chat_yesterday");
    return Format("{0:D}", time);
}

std::string UIConfiguration::FormatQuantity(int quantity) {
    return quantity == 0 ? "-" : "<size=80%>x</size>" + Grouped(quantity);
}

std::string UIConfiguration::FormatCardQuantity(int quantity, RarityMode rarity) {
    return "<size=80%>x</size>" + std::to_string(quantity) + " <sprite=" + std::to_string(static_cast<int>(rarity)) +
           ">";
}

std::string UIConfiguration::FormatCost(int price, Currency currency) {
    switch (currency) {
        case Currency::Gems:
            return Grouped(price) + " <sprite=6>";
        case Currency::Gold:
            return Grouped(price) + " <sprite=5>";
        case Currency::HToken:
            return Grouped(price) + " <sprite=7>";
        case Currency::Premium:
            return Format("${0:N2}", price / 100.0);
        default:
            return Grouped(price);
    }
}

std::string UIConfiguration::FormatResource(std::int64_t value, std::int64_t type) {
    const auto* const resource = std::ranges::find(resources, type, &Resource::type);
    if (resource == std::end(resources)) return Grouped(value);
    const std::string name = resource->name.empty() ? "" : Localisation::GetLocaleText(resource->table, resource->name);
    return Format(resource->pattern, Grouped(value), name);
}

std::string UIConfiguration::FormatResourceById(std::int64_t value, EntityId id) {
    return FormatResource(value, GetResourceIndexFromId(id));
}

int UIConfiguration::GetResourceIndexFromId(EntityId id) {
    for (const Resource& resource : resources)
        if (id && resource.id == id) return static_cast<int>(resource.type);
    return std::numeric_limits<int>::max();
}

Color UIConfiguration::GetColor(int index) {
    return ClanColor(index);
}

}  // namespace Korrund
