#pragma once

#include <cstdint>
#include <map>

namespace Korrund {

// What the player of a career buys, upgrades and plays, as most people would.
class CareerChoices {
public:
    static void BuyWhatIsNew();  // heroes, a better gold mine and, with four heroes, skins
    static int UpgradeCards();   // returns the number of upgrades
    void ChangeDeck();

private:
    std::map<std::uint32_t, int> daysPlayed_;  // of each card, by its slot
};

}  // namespace Korrund
