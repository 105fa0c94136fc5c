#pragma once

#include "Engine/Component.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Parts.h"
#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Runtime/ui/MapPictures.h"

namespace Korrund {

// A clan's badge: a frame in two colours, and a symbol in a third. Scenes take the template ClanBadge.
class ClanSymbol : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Image> bg, symbol;
    PARTS(bg, symbol)

    std::string sample;  // "shield frog 3A1": what its scene shows, until code sets a badge

    void Started();

    // A picture that is missing is not shown.
    void SetSymbol(Corvane::SpritePtr frame, Corvane::SpritePtr sign, const ClanLogoConfiguration& colors);
    // The same by asset ids of the maps "badge_frames" and "badge_symbols", for a screen that has not loaded those.
    void SetBadge(const std::string& frameId, const std::string& symbolId, const ClanLogoConfiguration& colors);
    void SetBadge(const ClanProfilData& clan) { SetBadge(clan.badgeframeid, clan.badgesymbolid, clan.Config()); }

private:
    void Draw(Corvane::SpritePtr frame, Corvane::SpritePtr sign, const ClanLogoConfiguration& colors);
    void DrawWanted();

    enum class Source { Scene, Pictures, Ids } source_ = Source::Scene;
    std::string frameId_, symbolId_;
    ClanLogoConfiguration colors_;
    MapPictures frames_{"badge_frames"}, symbols_{"badge_symbols"};
    Corvane::MaterialPtr mat_;  // made at first use
};

// Lets the material paint a picture of "badge_frames" in these colours; makes it when there is none yet.
void ColorBadgeFrame(Corvane::MaterialPtr& material, const ClanLogoConfiguration& colors);

}  // namespace Korrund
