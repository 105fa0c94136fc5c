#pragma once

#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"

namespace Korrund {

struct TowerSkinData {
    std::uint32_t id = 0;
    std::string assetId;
    bool selected = false;  // worn by the towers
    bool locked = false;    // shown dimmed
};

// A tile for a tower skin: the template TowerSkinTile. In offers it shows only the picture.
class SkinWidget : public SimplePoolableObject {
public:
    Ref<HeroSkinWidget> picture;
    Maybe<StateSelector> state;
    PARTS(picture, state)

    Signal<std::uint32_t> onClick;

    void SetData(const TowerSkinData& data);

    void Created();

protected:
    void OnDeactivate() override;

private:
    std::uint32_t id_ = 0;
    Subscription click_;
};

}  // namespace Korrund
