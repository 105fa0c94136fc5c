#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

class ClanSymbol;

struct ClanBadge {
    std::string frameId, symbolId;
    ClanLogoConfiguration colors;
};

enum class BadgePartKind { Frame, Symbol };

struct BadgePart {
    AssetMap::ItemConfig item;
    int level = 0;  // of the clan that may use it, from 0
    bool locked = false;
};

// The frames and symbols that badges are made of, and which of them a clan may use.
class BadgeCatalogue {
public:
    // The presenter that holds the catalogue waits for these.
    std::vector<std::shared_ptr<Corvane::LoadingOperation>> Load();

    // All that some level unlocks: the free ones by name, then the others in the order in which they come.
    std::vector<BadgePart> Parts(BadgePartKind kind, int clanLevel) const;
    ClanBadge RandomBadge(int clanLevel) const;
    // With a free part, by chance, in the place of each that there isn't.
    ClanBadge Completed(ClanBadge badge, int clanLevel) const;
    void Draw(ClanSymbol& symbol, const ClanBadge& badge) const;

    std::shared_ptr<const AssetMap> frames, symbols;

private:
    const AssetMap::ItemConfig* Find(BadgePartKind kind, const std::string& id) const;
    std::string RandomPart(BadgePartKind kind, int clanLevel) const;
};

// The symbol's colour that stands out on an inner one: half the palette away, `pick` (0 to 3) further, and light on a
// dark one.
int ContrastingColor(int innerColor, int pick);

}  // namespace Korrund
