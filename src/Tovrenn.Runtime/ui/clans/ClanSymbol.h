#pragma once

#include "Engine/Component.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Parts.h"
#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Runtime/ui/MapPictures.h"

namespace Korrund {

// A clan's badge: a frame in two colours and a symbol in a third one. Scenes use the template ClanBadge.
class ClanSymbol : public Component {
public:
    Ref<Image> bg, symbol;
    PARTS(bg, symbol)

    std::string sample;  // "shield frog 3A1": shown until code sets a badge

    void Started();

    // A missing picture leaves its part of the badge empty.
    void SetSymbol(SpritePtr frame, SpritePtr sign, const ClanLogoConfiguration& colors);
    // The same with asset ids of the maps "badge_frames" and "badge_symbols", for screens that haven't loaded these
    // maps.
    void SetBadge(const std::string& frameId, const std::string& symbolId, const ClanLogoConfiguration& colors);
    void SetBadge(const ClanProfilData& clan) { SetBadge(clan.badgeframeid, clan.badgesymbolid, clan.Config()); }

private:
    void Draw(SpritePtr frame, SpritePtr sign, const ClanLogoConfiguration& colors);
    void DrawWanted();

    enum class Source { Scene, Pictures, Ids } source_ = Source::Scene;
    std::string frameId_, symbolId_;
    ClanLogoConfiguration colors_;
    MapPictures frames_{"badge_frames"}, symbols_{"badge_symbols"};
    MaterialPtr mat_;  // created on first use
};

// Sets the colours for a picture of "badge_frames" in the material, which is created if it is null.
void ColorBadgeFrame(MaterialPtr& material, const ClanLogoConfiguration& colors);

}  // namespace Korrund
