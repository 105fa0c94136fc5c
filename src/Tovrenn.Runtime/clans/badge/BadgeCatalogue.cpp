/*
 * Decides which frames and symbols a badge may have, and makes, completes and draws badges. It
 * rests on two asset maps that the operations from Load fill in; until then lookups find nothing
 * and lists are empty. Parts joins a map with the unlock levels of the static data, RandomPart
 * draws from the free entries, and Completed and RandomBadge build on that. A badge holds just ids
 * and colours, so Draw looks the pictures up again.
 */
#include "Tovrenn.Runtime/clans/badge/BadgeCatalogue.h"

#include <algorithm>

#include "Engine/Random.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/ClanColors.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

using enum BadgePartKind;

constexpr int paletteSize = ClanLogoConfiguration::PaletteSize;

// In the palette the dark shades have even indices, and the light one of each colour comes next.
int ContrastingColor(int innerColor, int pick) {
    const int color = (innerColor + paletteSize / 2 + pick) % paletteSize;
    // Two even indices are two dark shades, so the symbol moves to the light shade just before.
    // With a palette of 20, inner colour 4 and pick 2 give 16, which becomes 15. Adding
    // paletteSize - 1 instead of subtracting 1 keeps index 0 from turning into -1.
    return color % 2 == 0 && innerColor % 2 == 0 ? (color + paletteSize - 1) % paletteSize : color;
}

std::vector<std::shared_ptr<LoadingOperation>> BadgeCatalogue::Load() {
    // The callbacks write into this very object, so it must stay in place until both have run. A
    // copy shares the maps it finds, but one made earlier doesn't get them later.
    return {ContentInstancier::GetAssetMap<AssetMap>("badge_frames", [this](auto map) { frames = map; }),
            ContentInstancier::GetAssetMap<AssetMap>("badge_symbols", [this](auto map) { symbols = map; })};
}

std::vector<BadgePart> BadgeCatalogue::Parts(BadgePartKind kind, int clanLevel) const {
    const auto& map = kind == Frame ? frames : symbols;
    if (!map) return {};
    const auto levels = kind == Frame ? StaticDataManager::GetBadgeFramesUnlockLevel()
                                      : StaticDataManager::GetBadgeSymbolsUnlockLevel();
    std::vector<BadgePart> parts;
    // An item without an unlock level in the static data is left out.
    for (const AssetMap::ItemConfig& item : map->items)
        if (const auto found = levels.find(item.id); found != levels.end())
            parts.push_back({item, found->second, clanLevel < found->second});
    // Free parts share the key -1 and so come first, sorted by picture. For a clan of level 3, a
    // part of level 1 gets -1 and one of level 5 keeps 5.
    std::ranges::sort(
        parts, {}, [](const BadgePart& part) { return std::pair(part.locked ? part.level : -1, part.item.picture); });
    return parts;
}

const AssetMap::ItemConfig* BadgeCatalogue::Find(BadgePartKind kind, const std::string& id) const {
    const auto& map = kind == Frame ? frames : symbols;
    return map ? map->GetItemConfig(id) : nullptr;
}

std::string BadgeCatalogue::RandomPart(BadgePartKind kind, int clanLevel) const {
    std::vector<BadgePart> parts = Parts(kind, clanLevel);
    std::erase_if(parts, [](const BadgePart& part) { return part.locked; });
    if (parts.empty()) return {};
    return parts[static_cast<std::size_t>(Random::Range(0, static_cast<int>(parts.size())))].item.id;
}

ClanBadge BadgeCatalogue::RandomBadge(int clanLevel) const {
    ClanBadge badge = Completed({}, clanLevel);
    badge.colors.frameColor = Random::Range(0, paletteSize);
    // Repeats both draws until the colours differ enough, while the frame's colour stays. It ends
    // only if the palette has a reachable pair with at least LeastContrast, so keep that in mind
    // when changing either.
    do {
        badge.colors.innerColor = Random::Range(0, paletteSize);
        badge.colors.symbolColor = ContrastingColor(badge.colors.innerColor, Random::Range(0, 4));
    } while (Contrast(badge.colors) < LeastContrast);
    return badge;
}

ClanBadge BadgeCatalogue::Completed(ClanBadge badge, int clanLevel) const {
    // Known ids stay, even if the clan's level doesn't unlock them. Call this after loading:
    // without the maps no id is known, and RandomPart would replace both with empty ones.
    if (!Find(Frame, badge.frameId)) badge.frameId = RandomPart(Frame, clanLevel);
    if (!Find(Symbol, badge.symbolId)) badge.symbolId = RandomPart(Symbol, clanLevel);
    return badge;
}

void BadgeCatalogue::Draw(ClanSymbol& symbol, const ClanBadge& badge) const {
    const auto picture = [](const AssetMap::ItemConfig* item) { return item ? item->Picture() : nullptr; };
    symbol.SetSymbol(picture(Find(Frame, badge.frameId)), picture(Find(Symbol, badge.symbolId)), badge.colors);
}

}  // namespace Korrund
