/*
 * Holds the one shared state of the game data and answers look-ups from its current index. Init
 * fills the index on demand, with GetEntity asking the source for each unknown id, while
 * InitFromFile reads all files first. Both go through Replace, which makes the new index current
 * before it is filled, because the filling code uses the same static look-ups. SetSource has to
 * come before either; a source function that is not set counts as having no data.
 */
#include "Tovrenn.StaticData/StaticDataManager.h"

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/EntityReader.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/LevelScaling.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Korrund {
namespace {

constexpr EntityId defaultInitialTransaction = 2;
constexpr EntityId defaultMatchServer = 4;
constexpr EntityId chestCatalogue = 72;
constexpr std::string_view dataPrefix = "gdata:";

struct State {
    StaticDataSource source;
    StaticDataIndex index;
    StaticDataIndex previous;  // kept for screens that are closing and still use it
    bool editorInit = false;
} state;

// Runs `fill` on a new index. If it throws, the old index stays.
void Replace(EntityId transactionId, EntityId matchServerId, const std::function<void(StaticDataIndex&)>& fill) {
    // The new index and its two ids must be in place before `fill` runs, since GetEntity,
    // TransationId and MatchServerId read state.index. Moving the old index keeps its entities at
    // their addresses, so pointers to them stay valid.
    StaticDataIndex old = std::exchange(state.index, {});
    state.index.transactionId = transactionId;
    state.index.matchServerId = matchServerId;
    try {
        fill(state.index);
    } catch (...) {
        state.index = std::move(old);
        throw;
    }
    // Frees the index before the old one, and only after success: a failed load leaves `previous`
    // alone.
    state.previous = std::move(old);
}

bool HasType(const Entity& entity, EntityType type) {
    for (const auto& component : entity.Components)
        if (component->Rtti == static_cast<std::int32_t>(type)) return true;
    return false;
}

// Visits a parent before its children and goes down before it goes on: A with child B, then C,
// gives A, B, C. ReadFiles fills inOrder in this sequence.
template <class Visit>
void EachEntity(const std::vector<Entity>& entities, Visit&& visit) {
    for (const Entity& entity : entities) {
        visit(entity);
        EachEntity(entity.Childs, visit);
    }
}

void ReadFiles(StaticDataIndex& index) {
    for (const std::string_view name : StaticDataManager::staticDataFiles) {
        const auto text = StaticDataManager::LoadJsonFileFromDll(std::string(dataPrefix) + std::string(name));
        // A missing or empty file is skipped without an error.
        if (!text || text->empty()) continue;
        try {
            // Stored first and walked afterwards, because Add keeps pointers to the entities
            // inside index.files.
            index.files.push_back(ReadRoot(*text));
            EachEntity(index.files.back().Childs, [&](const Entity& entity) {
                index.Add(entity);
                // One entry per component, so an entity with two types is found under both.
                for (const auto& component : entity.Components)
                    index.entitiesPerType[static_cast<std::uint32_t>(component->Rtti)].push_back(&entity);
            });
        } catch (const Error& error) {
            // Adds the file name, which the errors of ReadRoot and Add are not given.
            throw Error(std::string(name) + ": " + error.what());
        }
    }
    // Reads state.index, which is this same index while Replace runs. Cycle chests come before
    // random chests.
    index.chests = StaticDataManager::GetEntitiesPerTypes({EntityType::CycleChest, EntityType::RandomChest});
}

// Without a catalogue the chest list stays empty. A catalogue that cannot be read makes Init fail,
// whereas GetEntity only logs such an error.
void FetchChests(StaticDataIndex& index) {
    const std::string text = state.source.entity ? state.source.entity(chestCatalogue) : "";
    if (text.empty()) return;
    const Entity catalogue = ReadEntity(text);
    EachEntity(catalogue.Childs, [&](const Entity& entity) {
        if (!HasType(entity, EntityType::CycleChest)) return;
        // The catalogue is a local that ends with this function, so the list takes the entity
        // owned by the index, fetched by the same id.
        if (const Entity* chest = StaticDataManager::GetEntity(entity.id)) index.chests.push_back(chest);
    });
}

}  // namespace

const StaticDataIndex& CurrentIndex() {
    return state.index;
}

// Works for later requests only: entities and misses already in the index stay until the next
// load.
void StaticDataManager::SetSource(StaticDataSource source) {
    state.source = std::move(source);
}

StaticDataSource StaticDataManager::FolderSource(const std::string& folder) {
    // Copies the folder, since the function outlives the parameter. With folder "data",
    // "gdata:cards.json" is read from "data/cards.json".
    return {.file = [folder](const std::string& path) {
        const std::string name = path.starts_with(dataPrefix) ? path.substr(dataPrefix.size()) : path;
        return ReadFile(folder + "/" + name);
    }};
}

// Drops the source as well, so SetSource is needed again, and ends the life of all entities handed
// out so far.
void StaticDataManager::Reset() {
    state = {};
}

void StaticDataManager::Init(EntityId initTransactionId, EntityId matchServerId) {
    LOG("Initializing static data with transation: " + std::to_string(initTransactionId));
    Replace(initTransactionId, matchServerId, [](StaticDataIndex& index) {
        FetchChests(index);
        BuildIndexes(index, true);
    });
}

void StaticDataManager::InitFromFile(EntityId defaultInitTransaction) {
    // The server id is taken from the current index before Replace empties it; 0 falls back to the
    // default in MatchServerId.
    Replace(defaultInitTransaction, state.index.matchServerId, [](StaticDataIndex& index) {
        ReadFiles(index);
        BuildIndexes(index, false);
    });
}

void StaticDataManager::EnsureEditorInit() {
    if (state.editorInit) return;
    InitFromFile(defaultInitialTransaction);
    // Set only after success, so that a call after a failed load tries again.
    state.editorInit = true;
}

// Returns the known entity or asks the source for it. A look-up can therefore change the index,
// even through methods that only seem to read. Text that cannot be parsed is logged and then
// treated as missing.
const Entity* StaticDataManager::GetEntity(EntityId id) {
    if (!IsSet(id)) return nullptr;
    StaticDataIndex& index = state.index;
    if (const auto known = index.entities.find(id); known != index.entities.end()) return known->second;
    const std::string text = state.source.entity ? state.source.entity(id) : "";
    const Entity* entity = nullptr;
    if (!text.empty()) try {
            // `fetched` is a deque, so adding at its end leaves earlier entities at their
            // addresses.
            entity = &index.fetched.emplace_back(ReadEntity(text));
            index.List(*entity);
        } catch (const Error& error) {
            DebugLogger::LogException(error);
        }
    index.entities.emplace(id, entity);  // stores misses too, so that they are requested only once
    return entity;
}

std::optional<std::string> StaticDataManager::LoadJsonFileFromDll(const std::string& path) {
    return state.source.file ? state.source.file(path) : std::nullopt;
}

std::string StaticDataManager::GetLocaleText(std::string_view table, std::string_view key) {
    return state.source.text ? state.source.text(table, key) : std::string(key);
}

float StaticDataManager::GetFinalAttribute(float baseVal, float baseMulti, float baseAbs, int cardLevel,
                                           std::uint32_t rarity) {
    const auto id = static_cast<std::uint32_t>(TransationId());
    // The qualified name reaches the free function; without it the call would find this method.
    return state.source.finalAttribute ? state.source.finalAttribute(id, baseVal, baseMulti, baseAbs, cardLevel, rarity)
                                       : Korrund::GetFinalAttribute(id, baseVal, baseMulti, baseAbs, cardLevel, rarity);
}

EntityId StaticDataManager::TransationId() {
    // 0 means that no id was set, so before the first load this returns 2.
    return state.index.transactionId ? state.index.transactionId : defaultInitialTransaction;
}
EntityId StaticDataManager::MatchServerId() {
    return state.index.matchServerId ? state.index.matchServerId : defaultMatchServer;
}
// The span refers to the vector in the index. Replace moves that vector without moving its
// elements, so the span lives as long as the entities do.
std::span<const EntityId> StaticDataManager::Cards() {
    return state.index.cards;
}
std::span<const EntityId> StaticDataManager::Leagues() {
    return state.index.leagues;
}
std::span<const Entity* const> StaticDataManager::Chests() {
    return state.index.chests;
}
std::span<const std::string> StaticDataManager::MasterLootNames() {
    return state.index.masterLootNames;
}

std::span<const Entity* const> StaticDataManager::GetEntitiesPerType(EntityType type) {
    // Uses find because operator[] would add an empty list for each unknown type.
    const auto found = state.index.entitiesPerType.find(static_cast<std::uint32_t>(type));
    if (found == state.index.entitiesPerType.end()) return {};
    return found->second;
}

// Keeps the order of `types`, not that of the data: all entities of the first type come first.
std::vector<const Entity*> StaticDataManager::GetEntitiesPerTypes(std::initializer_list<EntityType> types) {
    std::vector<const Entity*> all;
    for (const EntityType type : types) {
        const auto some = GetEntitiesPerType(type);
        all.insert(all.end(), some.begin(), some.end());
    }
    return all;
}

// Searches only entities already read. After Init a name can give NoEntity until GetEntity has
// fetched its entity.
EntityId StaticDataManager::GetEntityIdFromName(std::string_view entityName) {
    const auto found = state.index.idsByName.find(entityName);
    return found == state.index.idsByName.end() ? NoEntity : found->second;
}

const GAchievement* StaticDataManager::GetAchievementByName(std::string_view name) {
    // Two levels of pointer: the outer one is null for an unknown name, the inner one is the
    // stored achievement.
    const GAchievement* const* found = state.index.achievements.Find(name);
    return found ? *found : nullptr;
}

// Goes through GetEntity, so the first call may fetch. BuildIndexes turns a null from this or
// GetSrvSetup into an error, which makes the load fail.
const GInitialTransaction* StaticDataManager::GetInitialTransaction() {
    return GetEntityComponent<GInitialTransaction>(TransationId());
}
const GMatchServerSetup* StaticDataManager::GetSrvSetup() {
    return GetEntityComponent<GMatchServerSetup>(MatchServerId());
}

}  // namespace Korrund
