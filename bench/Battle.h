/*
 * Sets up a fake match from the game's data and keeps its list of units at a requested size. The
 * constructor loads the static data, adds two players and the map's grid, then fills the list and
 * steps the match. SetSize and Relieve change the list later; new units come from Enlist, which
 * derives kind, side and place from the index alone.
 */
#pragma once

#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"
#include "base/Json.h"
#include "tests/Places.h"

namespace Korrund {

// Two armies with all kinds of walking, flying and shooting units, which can't die.
struct Battle {
    MatchGame game;
    // Built from game, which must therefore be declared first.
    FakeMatch match{game};

    explicit Battle(int units) {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
        StaticDataManager::InitFromFile(2);
        for (const std::uint32_t team : {0, 1}) {
            MatchPlayerData data;
            data.owner = data.teamId = team;
            std::make_shared<MatchPlayer>()->Setup(game, team, data);
        }
        match.worldGrid =
            std::make_shared<WorldGrid>(FromJson<MatchMap>(*ReadFile(Places::GameData() / "maps/heather.json")));
        match.pathFindingEnabled = true;
        SetSize(units);
        // Ten seconds of 24 ticks each, so callers start with a battle that is already under way.
        for (int i = 0; i < 24 * 10; i++) match.Step();
    }

    void SetSize(int units) {
        for (; std::ssize(soldiers_) > units; soldiers_.pop_back()) match.Kill(*soldiers_.back());
        while (std::ssize(soldiers_) < units) soldiers_.push_back(Enlist(soldiers_.size()));
    }
    // Replaces the oldest unit by a new one of the same kind.
    void Relieve() {
        // Needs at least one unit. The modulo also brings the index back into range after SetSize
        // has shortened the list.
        oldest_ = (oldest_ + 1) % soldiers_.size();
        match.Kill(*soldiers_[oldest_]);
        soldiers_[oldest_] = Enlist(oldest_);
    }

private:
    // Neighbors in the list are opponents of the same kind. For example, i = 37 is an enemy at x =
    // 37 % 17 - 8 = -5 and y = -(2 + 2) = -4, of kind 18 (modulo the number of kinds), which it
    // shares with i = 36.
    MatchEntity* Enlist(std::size_t i) {
        const auto kinds = StaticDataManager::GetEntitiesPerType(EntityType::MatchMobile);
        const bool enemy = i % 2;
        const float x = static_cast<float>(i % 17) - 8;
        const float y = (enemy ? -1.0f : 1.0f) * (2 + static_cast<float>(i / 17 % 12));
        MatchEntity* unit =
            match.CreateAndSpawnEntity(kinds[i / 2 % kinds.size()]->id, {x, y}, 0, 0, match.Side(enemy));
        unit->preventDie = true;
        return unit;
    }

    std::vector<MatchEntity*> soldiers_;
    std::size_t oldest_ = 0;
};

}  // namespace Korrund
