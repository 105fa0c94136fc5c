#include "content/GameData.h"

#include <chrono>
#include <map>
#include <nlohmann/json.hpp>

#include "Tovrenn.StaticData/ComponentNames.h"
#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/Events.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Korrund {
namespace {

using Json = nlohmann::ordered_json;

template <class Visit>
void ForEachEntity(Json& holder, const Visit& visit) {
    const auto children = holder.find("Childs");
    if (children == holder.end()) return;
    for (Json& entity : *children) {
        visit(entity);
        ForEachEntity(entity, visit);
    }
}

std::uint64_t IdOf(const Json& name, const std::string& member, const EntityNames& names) {
    const auto entity = names.find(name.get_ref<const std::string&>());
    if (entity == names.end()) throw Error(member + ": no entity is called " + name.dump());
    return entity->second;
}

// Writes out the plan of events. Their guids get the day on which they start.
void RepeatEvents(Json& plan) {
    using namespace std::chrono;
    const auto repeated = plan.find("repeated");
    if (repeated == plan.end()) return;
    const milliseconds period = weeks(repeated->at("weeks").get<int>());
    if (period <= period.zero()) throw Error("repeated: \"weeks\" must be at least 1");
    const sys_days end = year(repeated->at("untilYear").get<int>()) / January / 1;
    Json events = Json::array();
    for (milliseconds later{}; sys_days() + later < end; later += period)
        for (Json event : plan.at("events")) {
            const milliseconds start = milliseconds(event.at("start").get<std::int64_t>()) + later;
            const year_month_day day(floor<days>(sys_time<milliseconds>(start)));
            if (sys_days(day) >= end) break;
            event["start"] = start.count();
            event["end"] = event["end"].get<std::int64_t>() + later.count();
            event["guid"] = event["guid"].get<std::string>() + '_' +
                            std::to_string(int(day.year()) * 10000 + unsigned(day.month()) * 100 + unsigned(day.day()));
            events.push_back(std::move(event));
        }
    plan = {{"events", std::move(events)}};
}

class Translator {
public:
    explicit Translator(const EntityNames& names) : names_(names) {}

    void Component(Json& component) const {
        const auto code = component.find("Rtti");
        if (code == component.end()) return;
        const ComponentClass* type = code->is_string() ? FindComponentNamed(code->get<std::string_view>())
                                                       : FindComponentClass(code->get<std::uint32_t>());
        if (!type) throw Error("no component is called " + code->dump());
        *code = type->code;
        Members(component, *type->type);
        if (type->type == &GEventPlanner::RecordType) RepeatEvents(component.at("gEventPlaner"));
    }

private:
    // Whether the name is one of the component's classes. Such an object contains further members of the component.
    static bool IsGroup(const std::string& name, const Type& type) {
        for (const Type* part = &type; part; part = part->base)
            if (IsClassMember(name, *part)) return true;
        return false;
    }

    void Members(Json& members, const Type& type) const {
        for (auto& [name, value] : members.items()) {
            if (value.is_object() && IsGroup(name, type))
                Members(value, type);
            else if (const Field* field = type.FindAnyCase(name, 0))
                Value(value, *field->type, name);
        }
    }

    void Value(Json& value, const Type& type, const std::string& member) const {
        if (value.is_array() && type.kind == Kind::List) {
            for (Json& item : value) Value(item, *type.element, member);
        } else if (value.is_object() && type.kind == Kind::Record) {
            Members(value, type);
        } else if (value.is_string() && type.kind == Kind::Enum) {
            value = ValueOf(type, value.get_ref<const std::string&>(), member);
        } else if (value.is_string() && (member == "rarity" || member == "spawnObjRarity")) {
            value = ValueOf(*TypeOf<RarityMode>(), value.get_ref<const std::string&>(), member);
        } else if (value.is_string() && type.kind == Kind::Integer) {
            value = IdOf(value, member, names_);
        }
    }

    static std::int64_t ValueOf(const Type& type, const std::string& name, const std::string& member) {
        std::string known;
        for (const EnumEntry& entry : type.values) {
            if (entry.name == name) return entry.value;
            known += (known.empty() ? "" : ", ") + std::string(entry.name);
        }
        throw Error(member + ": \"" + name + "\" is none of " + known);
    }

    const EntityNames& names_;
};

}  // namespace

void CollectEntityNames(std::string_view file, EntityNames& names) {
    Json root = Json::parse(file);
    ForEachEntity(root, [&](const Json& entity) {
        const std::string name = entity.value("name", "");
        if (!name.empty() && !names.emplace(name, entity.at("id")).second)
            throw Error("two entities are called \"" + name + '"');
    });
}

std::string NumbersForNames(std::string_view file, const EntityNames& names) {
    Json root = Json::parse(file);
    const Translator translator(names);
    ForEachEntity(root, [&](Json& entity) {
        try {
            if (const auto components = entity.find("Components"); components != entity.end())
                for (Json& component : *components) translator.Component(component);
        } catch (const Error& error) {
            throw Error("entity \"" + entity.value("name", "") + "\": " + error.what());
        }
    });
    if (const auto standing = root.find("Entities"); standing != root.end())  // a map
        for (Json& entity : *standing)
            if (Json& id = entity.at("Id"); id.is_string()) id = IdOf(id, "Id", names);
    return root.dump();
}

void MakeGameData(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::map<std::filesystem::path, std::string> files;
    EntityNames names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(from))
        if (entry.path().extension() == ".json")
            files[entry.path().lexically_relative(from)] = ReadFile(entry.path()).value_or("");
    const auto inEach = [&](const auto& work) {
        for (auto& [name, text] : files) try {
                work(name, text);
            } catch (const std::exception& error) {
                throw Error((from / name).string() + ": " + error.what());
            }
    };
    inEach([&](const auto&, const std::string& text) { CollectEntityNames(text, names); });
    inEach([&](const auto& name, const std::string& text) {
        const std::string made = NumbersForNames(text, names);
        if (ReadFile(to / name) != made) WriteFile(to / name, made);
    });
}

}  // namespace Korrund
