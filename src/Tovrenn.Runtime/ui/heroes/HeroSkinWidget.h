#pragma once

#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Runtime/ui/CardImageLoader.h"

namespace Korrund {

// The whole picture of a hero's skin, or of a tower's, as large as it fits: the template HeroSkin.
class HeroSkinWidget : public Corvane::SimplePoolableObject {
public:
    struct SkinData {
        std::uint32_t id = 0;
        std::string heroLocId, assetId;
        int rarity = 0;
    };

    Corvane::Maybe<Corvane::SceneObject> loading, content;  // `loading` stays when no picture comes
    PARTS(loading, content)

    bool autoPlay = true;     // a picture that moves
    bool matchFrame = false;  // the part of the picture that is named "ShopFrame" fills the widget's height

    const std::optional<SkinData>& Data() const { return data_; }
    void SetData(SkinData data);
    void LoadSkin(const std::string& assetId);
    void Unload();
    void SetTint(Corvane::Color tint);  // of this picture and those after it

protected:
    void OnDeactivate() override;

private:
    void OnLoaded(Corvane::SceneObject* picture);

    std::optional<SkinData> data_;
    Corvane::Ref<CardImageLoader> loader_;
    std::string loadingAssetId_;
    Corvane::Color tint_;
    Corvane::Ref<Corvane::SceneObject> activeObj_;
};

}  // namespace Korrund
