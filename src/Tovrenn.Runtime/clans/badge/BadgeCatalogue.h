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
    int level = 0;  // level from which a clan may use it, from 0
    bool locked = false;
};

// The frames and symbols that badges are made of, and which of them a clan may use.
class BadgeCatalogue {
public:
    // The presenter that holds the catalogue must wait for these operations.
    std::vector<std::shared_ptr<LoadingOperation>> Load();

    // All parts of that kind: the free ones by name, then the others in the order in which the levels unlock them.
    std::vector<BadgePart> Parts(BadgePartKind kind, int clanLevel) const;
    ClanBadge RandomBadge(int clanLevel) const;
    // Replaces missing parts of the badge with random free ones.
    ClanBadge Completed(ClanBadge badge, int clanLevel) const;
    void Draw(ClanSymbol& symbol, const ClanBadge& badge) const;

    std::shared_ptr<const AssetMap> frames, symbols;

private:
    const AssetMap::ItemConfig* Find(BadgePartKind kind, const std::string& id) const;
    std::string RandomPart(BadgePartKind kind, int clanLevel) const;
};

// A colour for the symbol that stands out on the inner colour: half the palette away, shifted by `pick` (0 to 3), and a
// light shade on a dark one.
int ContrastingColor(int innerColor, int pick);

}  // namespace Korrund
