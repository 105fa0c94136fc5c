/*
 * Draws a badge from two pictures, colouring the frame through a shader and the symbol through its
 * image colour. The badge comes from the scene's sample, from ready pictures or from asset ids,
 * and source_ records which was used last. This keeps a late map load or the start of the scene
 * from overwriting a badge that was set in the meantime.
 */
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

#include <sstream>

#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"

namespace Korrund {
namespace {

// Channels of a frame's picture: red is the inner area, green the frame, blue the light on both.
constexpr std::string_view clanLogoShader = R"(
uniform vec4 _BackgroundColor, _FrameColor;

void main() {
    vec4 part = texture(_MainTex, uv);
    vec3 painted = part.r * _BackgroundColor.rgb + part.g * _FrameColor.rgb;
    pixel = vec4(painted + 0.7 * part.b * (1.0 - painted), part.a) * tint;
}
)";

}  // namespace

void ColorBadgeFrame(MaterialPtr& material, const ClanLogoConfiguration& colors) {
    constexpr auto shader = "Korrund/ClanLogo";
    // The initialiser of a static runs once, so the shader is registered on the first call, before
    // a material names it. The comma expression only supplies the bool.
    [[maybe_unused]] static const bool isRegistered = (RegisterShader(shader, std::string(clanLogoShader)), true);
    if (!material) material = std::make_shared<Material>(shader);
    material->Set("_BackgroundColor", UIConfiguration::GetColor(colors.innerColor));
    material->Set("_FrameColor", UIConfiguration::GetColor(colors.frameColor));
}

void ClanSymbol::SetSymbol(SpritePtr frame, SpritePtr sign, const ClanLogoConfiguration& colors) {
    source_ = Source::Pictures;
    Draw(std::move(frame), std::move(sign), colors);
}

void ClanSymbol::Draw(SpritePtr frame, SpritePtr sign, const ClanLogoConfiguration& colors) {
    bg->SetEnabled(frame != nullptr);
    symbol->SetEnabled(sign != nullptr);
    if (frame) {
        ColorBadgeFrame(mat_, colors);
        bg->SetMaterial(mat_);
    }
    bg->SetSprite(std::move(frame));
    symbol->SetSprite(std::move(sign));
    symbol->SetColor(UIConfiguration::GetColor(colors.symbolColor));
}

void ClanSymbol::SetBadge(const std::string& frameId, const std::string& symbolId,
                          const ClanLogoConfiguration& colors) {
    source_ = Source::Ids;
    frameId_ = frameId;
    symbolId_ = symbolId;
    colors_ = colors;
    DrawWanted();
    // Each map that is still missing redraws the badge when it arrives, and DrawWanted keeps the
    // badge empty until both are there. The callback reads the ids from the members, so a load
    // begun for an earlier badge draws the latest one.
    for (MapPictures* pictures : {&frames_, &symbols_})
        if (!pictures->IsLoaded())
            pictures->Load([self = Ref<ClanSymbol>(this)] {
                if (self && self->source_ == Source::Ids) self->DrawWanted();
            });
}

void ClanSymbol::DrawWanted() {
    if (!frames_.IsLoaded() || !symbols_.IsLoaded()) return Draw(nullptr, nullptr, colors_);
    Draw(frames_.Find(frameId_), symbols_.Find(symbolId_), colors_);
}

void ClanSymbol::Started() {
    // Code may have set a badge before this runs; the sample must not replace it.
    if (source_ != Source::Scene) return;
    std::string frame, sign, colors;
    // Three words are needed, or the badge stays empty. "shield frog 3A1" gives the pictures
    // clan-frame/shield and clan-symbol/frog, and 3A1 for the colours.
    if (!(std::istringstream(sample) >> frame >> sign >> colors)) return SetSymbol(nullptr, nullptr, {});
    SetSymbol(Pictures::Find("clan-frame/" + frame), Pictures::Find("clan-symbol/" + sign),
              ClanLogoConfiguration::FromString(colors));
}

ELEMENT(ClanSymbol).Value("sample", &ClanSymbol::sample);

}  // namespace Korrund
