#pragma once

#include <optional>

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Material.h"
#include "Tovrenn.Runtime/ui/MapPictures.h"

namespace Korrund {

// Beside an Image: a player's picture, cut to shape and outlined.
//
//     <Image id="avatar" add="Avatar"/>        view->avatar->SetID(player.Avatar());
class Avatar : public Corvane::Component {
public:
    static constexpr const char* DEFAULT = "default";

    Corvane::Color outlineColor{0, 0, 0, 1};
    int outlineSize = 4;

    // The asset id of one of the game's avatars; an unknown one shows the first of them. One from a wallet, "#…", has
    // the default one in its place until its picture is there.
    void SetID(const std::string& id);
    void SetSprite(Corvane::SpritePtr sprite);
    void SetColor(Corvane::Color color);

    void RectChanged() { UpdateMaterial(); }

private:
    void ShowWanted();
    void Show(Corvane::SpritePtr sprite);
    void UpdateMaterial();

    MapPictures avatars_{"avatars"};
    std::optional<std::string> wantedId_;  // until it is shown, or something newer is
    std::string walletId_;                 // of the wallet's avatar that takes its place
    Corvane::MaterialPtr material_;
};

}  // namespace Korrund
