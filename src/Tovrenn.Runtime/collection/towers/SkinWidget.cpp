/*
 * Shows one tower skin and reports a click on it with the skin's id. The tile is pooled, so
 * SetData replaces everything that depends on the skin.
 */
#include "Tovrenn.Runtime/collection/towers/SkinWidget.h"

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void SkinWidget::Created() {
    // id_ is read at the click, so one connection serves every later SetData.
    if (auto* button = Object().Get<PlainButton>()) click_ = button->onClick.Connect([this] { onClick(id_); });
}

void SkinWidget::SetData(const TowerSkinData& data) {
    id_ = data.id;
    Object().SetName(data.assetId);
    if (state) state->SetState(data.selected ? "active" : "inactive");
    picture->SetTint(data.locked ? Color{0.5f, 0.5f, 0.5f, 1} : Color());
    picture->LoadSkin(data.assetId);
}

void SkinWidget::OnDeactivate() {
    SimplePoolableObject::OnDeactivate();
    picture->Unload();
}

ELEMENT(SkinWidget);

}  // namespace Korrund
