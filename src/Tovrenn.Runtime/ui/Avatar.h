#pragma once

#include <optional>

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Material.h"
#include "Tovrenn.Runtime/ui/MapPictures.h"

namespace Korrund {

// Stands beside an Image and shows a player's avatar, cut to shape and with an outline.
//
//     <Image id="avatar" add="Avatar"/>        view->avatar->SetID(player.Avatar());
class Avatar : public Component {
public:
    static constexpr const char* DEFAULT = "default";

    Color outlineColor{0, 0, 0, 1};
    int outlineSize = 4;

    // `id`: asset id of one of the game's avatars; for an unknown id the first one is shown. For an avatar of a wallet,
    // "#…", the default avatar is shown until its picture is loaded.
    void SetID(const std::string& id);
    void SetSprite(SpritePtr sprite);
    void SetColor(Color color);

    void RectChanged() { UpdateMaterial(); }

private:
    void ShowWanted();
    void Show(SpritePtr sprite);
    void UpdateMaterial();

    MapPictures avatars_{"avatars"};
    std::optional<std::string> wantedId_;  // id of the avatar that is being loaded
    std::string walletId_;                 // id of the wallet's avatar that will replace the default one
    MaterialPtr material_;
};

}  // namespace Korrund
