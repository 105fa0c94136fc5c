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

// Internal to StaticDataManager: no other source includes this.

namespace Korrund {

struct GAchievement;

inline constexpr int maxInt = std::numeric_limits<int>::max();  // returned where there is no limit

// A map that keeps the order of its pairs. It has so few that a linear search is fastest.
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

// One state of the game data: the entities read so far, and the tables derived from them.
struct StaticDataIndex {
    std::vector<Root> files;
    std::deque<Entity> fetched;
    std::unordered_map<EntityId, const Entity*> entities;  // null: known to be missing
    std::vector<const Entity*> inOrder;
    std::unordered_map<std::string_view, EntityId> idsByName;  // the first entity of each name
    std::unordered_map<std::uint32_t, std::vector<const Entity*>> entitiesPerType;

    EntityId transactionId = 0;
    EntityId matchServerId = 0;
    std::vector<EntityId> cards;
    std::vector<EntityId> leagues;
    std::vector<const Entity*> chests;
    std::vector<std::string> masterLootNames;
    OrderedPairs<EntityId, std::uint32_t> leaguesElo;  // medals needed for each league
    OrderedPairs<EntityId, EntityId> cardsToLeague;
    OrderedPairs<std::string, EntityId> mapsToLeague;  // by the map's sceneAssetId
    OrderedPairs<std::string, const GAchievement*> achievements;
    std::array<int, 4> cardMaxLevels{};

    void Add(const Entity& entity);  // throws when its id is taken
    void List(const Entity& entity);
};

const StaticDataIndex& CurrentIndex();

// Fill the derived tables from the entities. `index` must be the current one, because they call StaticDataManager.
void BuildIndexes(StaticDataIndex& index, bool withAchievements);

}  // namespace Korrund
