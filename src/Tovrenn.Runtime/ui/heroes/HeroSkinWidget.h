#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Runtime/ui/CardImageLoader.h"

namespace Korrund {

// The full picture of a hero's or tower's skin, as large as it fits: the template HeroSkin.
class HeroSkinWidget : public SimplePoolableObject {
public:
    struct SkinData {
        std::uint32_t id = 0;
        std::string heroLocId, assetId;
        int rarity = 0;
    };

    Maybe<SceneObject> loading, content;  // `loading` stays visible if the picture can't be loaded
    PARTS(loading, content)

    bool autoPlay = true;     // plays the animation of an animated picture
    bool matchFrame = false;  // scales the picture so that its part "ShopFrame" has the widget's height

    const std::optional<SkinData>& Data() const { return data_; }
    void SetData(SkinData data);
    void LoadSkin(const std::string& assetId);
    void Unload();
    void SetTint(Color tint);  // also applies to later pictures

protected:
    void OnDeactivate() override;

private:
    void OnLoaded(SceneObject* picture);

    std::optional<SkinData> data_;
    Ref<CardImageLoader> loader_;
    std::string loadingAssetId_;
    Color tint_;
    Ref<SceneObject> activeObj_;
};

}  // namespace Korrund
