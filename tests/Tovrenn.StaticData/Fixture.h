#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>
#include <utility>

#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// Game data in a single file whose entities the test writes itself. Components are {"Rtti": …}, with a code of four
// letters.
class StaticDataTest : public testing::Test {
protected:
    ~StaticDataTest() override { StaticDataManager::Reset(); }

    // Adds an entity with one component that has the given members: Add(7, "GCAR", R"("rarity":2)").
    void Add(EntityId id, const char (&code)[5], const std::string& members, const std::string& name = "") {
        if (!entities_.empty()) entities_ += ',';
        entities_ += R"({"id":)" + std::to_string(id) + R"(,"name":")" + name + R"(","Components":[{"Rtti":)" +
                     std::to_string(TypeCode(code)) + (members.empty() ? "" : ",") + members + "}]}";
    }

    // Replaces the game data by the entities added since the last call.
    void Read() {
        files_["gdata:cards.json"] = R"({"Childs":[)" + std::exchange(entities_, {}) + "]}";
        StaticDataManager::SetSource({.file = [this](const std::string& path) {
            const auto found = files_.find(path);
            return found == files_.end() ? std::nullopt : std::optional(found->second);
        }});
        StaticDataManager::InitFromFile(2);
    }

    std::map<std::string, std::string> files_;

private:
    std::string entities_;
};

}  // namespace Korrund
