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

// Two armies of everything that walks, flies and shoots, who cannot die.
struct Battle {
    MatchGame game;
    FakeMatch match{game};

    explicit Battle(int units) {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::Content() / "data"));
        StaticDataManager::InitFromFile(2);
        for (const std::uint32_t team : {0, 1}) {
            MatchPlayerData data;
            data.owner = data.teamId = team;
            std::make_shared<MatchPlayer>()->Setup(game, team, data);
        }
        match.worldGrid = std::make_shared<WorldGrid>(
            Corvane::FromJson<MatchMap>(*Corvane::ReadFile(Places::Content() / "data/maps/heather.json")));
        match.pathFindingEnabled = true;
        const auto kinds = StaticDataManager::GetEntitiesPerType(EntityType::MatchMobile);
        for (int i = 0; i < units; i++) {
            const bool enemy = i % 2;
            const float x = static_cast<float>(i % 17) - 8;
            const float y = (enemy ? -1.0f : 1.0f) * (2 + static_cast<float>(i / 17 % 12));
            const Entity* kind = kinds[static_cast<std::size_t>(i / 2) % kinds.size()];
            match.CreateAndSpawnEntity(kind->id, {x, y}, 0, 0, match.Side(enemy))->preventDie = true;
        }
        for (int i = 0; i < 24 * 10; i++) match.Step();
    }
};

}  // namespace Korrund
