#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <limits>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"

// Behind StaticDataManager; nobody else includes this.

namespace Korrund {

struct GAchievement;

inline constexpr int maxInt = std::numeric_limits<int>::max();  // the answer where nothing limits

// Few enough pairs that a walk is the fastest way, and their order counts.
template <class Key, class Value>
class OrderedPairs : public std::vector<std::pair<Key, Value>> {
public:
    template <class Like>
    const Value* Find(const Like& key) const {
        for (const auto& [one, value] : *this)
            if (one == key) return &value;
        return nullptr;
    }
    void Set(const Key& key, Value value) {
        for (auto& [one, old] : *this)
            if (one == key) return void(old = std::move(value));
        this->emplace_back(key, std::move(value));
    }
};

// One state of the game data: the entities read so far, and what was derived from them.
struct StaticDataIndex {
    std::vector<Root> files;
    std::deque<Entity> fetched;
    std::unordered_map<EntityId, const Entity*> entities;  // null: asked for, and not there
    std::vector<const Entity*> inOrder;
    std::unordered_map<std::string_view, EntityId> idsByName;  // of two with one name, the first
    std::unordered_map<std::uint32_t, std::vector<const Entity*>> entitiesPerType;

    EntityId transactionId = 0;
    EntityId matchServerId = 0;
    std::vector<EntityId> cards;
    std::vector<EntityId> leagues;
    std::vector<const Entity*> chests;
    std::vector<std::string> masterLootNames;
    OrderedPairs<EntityId, std::uint32_t> leaguesElo;  // the medals that reach a league
    OrderedPairs<EntityId, EntityId> cardsToLeague;
    OrderedPairs<std::string, EntityId> mapsToLeague;  // by the map's sceneAssetId
    OrderedPairs<std::string, const GAchievement*> achievements;
    std::array<int, 4> cardMaxLevels{};

    void Add(const Entity& entity);  // throws when its id is taken
    void List(const Entity& entity);
};

const StaticDataIndex& CurrentIndex();

// Fill the derived parts from the entities. `index` must be the current one: they ask StaticDataManager.
void BuildIndexes(StaticDataIndex& index, bool withAchievements);

}  // namespace Korrund
