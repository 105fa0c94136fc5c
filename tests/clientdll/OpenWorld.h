#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <functional>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/User.h"
#include "clientdll/World.h"
#include "tests/Places.h"

// A simulated world without the library. Its clock doesn't run; it is noon on a day in 2030.
class OpenWorld {
public:
    OpenWorld() {
        using Korrund::StaticDataManager;
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
        StaticDataManager::InitFromFile(2);
        world.reportFault = [this](const std::string& fault) { faults.push_back(fault); };
        world.Pass(0);
        Do([&] {
            world.Seed(1);
            world.SetClock(Korrund::StartOfDay(22000).AddSeconds(Korrund::DaySeconds / 2));
        });
        Skip(0);
    }

    void Do(const std::function<void()>& work) { ASSERT_TRUE(world.Change(work)); }
    void Skip(double seconds) {
        ASSERT_TRUE(Korrund::LiveOn(world, [&, then = world.Now().AddSeconds(seconds)] {
            world.SetClock(then);
            Korrund::CatchUpWorld(world);
        }));
    }
    Korrund::Player& PlayerOf(const std::string& user) {
        return *world.players.Find(Korrund::FindOrAddUser(world, user).player);
    }

    struct Folder {
        std::filesystem::path path = [] {
            std::string name = (std::filesystem::temp_directory_path() / "world-XXXXXX").string();
            return std::string(mkdtemp(name.data()));
        }();
        ~Folder() { std::filesystem::remove_all(path); }
    } folder;
    Korrund::World world{folder.path};
    std::vector<std::string> faults;
};
