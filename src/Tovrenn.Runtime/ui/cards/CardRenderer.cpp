#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"

#include <cmath>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Layout/Layout.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

constexpr int facesPageSide = 2048;
Ref<CardRenderer> theCardRenderer;

}  // namespace

CardRenderer& CardRenderer::Instance() {
    if (!theCardRenderer) {
        SceneObject& holder = Scenes::Persistent().AddObject("cardrenderer");
        theCardRenderer = SceneFiles::BuildTemplate("CardStudio", holder).Get<CardRenderer>();
    }
    return *theCardRenderer;
}

void CardRenderer::Created() {
    languageChange_ = Localisation::ListenLanguageChange(RefreshAllPlayerCards);
}

CardRenderer::Size CardRenderer::GetDeviceCardSize() {
    const float scale = std::min(static_cast<float>(System::ScreenHeight()) / 2048, 1.0f);
    return {static_cast<int>(std::ceil(CardWidth * scale)), static_cast<int>(std::ceil(CardHeight * scale))};
}

SpritePtr CardRenderer::GetCard(EntityId cardId) {
    CardRenderer& self = Instance();
    if (const auto known = self.cards_.find(cardId); known != self.cards_.end()) return known->second.sprite;
    return (self.cards_[cardId] = self.RenderCard(cardId, {})).sprite;
}

SpritePtr CardRenderer::GetPlayerCard(const MetaCard& card, CardState state) {
    CardRenderer& self = Instance();
    const auto [known, isFirst] = self.playerCards_.try_emplace(card.staticId);
    CardRenderState& face = known->second;
    const int level = card.level;
    if (isFirst || face.state != state || face.cardLevel != level)
        face = self.RenderCard(card.staticId, {true, state, level, face.atlasPosition});
    if (!face.sprite) LOG_ERROR("Returning null sprite for card " + std::to_string(card.staticId));
    return face.sprite;
}

void CardRenderer::RenderAllCards() {
    for (const EntityId id : StaticDataManager::Cards())
        if (StaticDataManager::GetEntityComponent<GCard>(id)->rarity <= 3) GetCard(id);
}

void CardRenderer::RefreshAllPlayerCards() {
    if (theCardRenderer) theCardRenderer->RenderAgain(theCardRenderer->playerCards_, false);
}

void CardRenderer::LateUpdate() {
    RenderAgain(cards_, true);
    RenderAgain(playerCards_, true);
}

void CardRenderer::RenderAgain(Faces& faces, bool onlyArrived) {
    for (auto& [id, face] : faces)
        if (!onlyArrived || (face.awaited && face.awaited->Version() != face.awaitedVersion))
            face = RenderCard(id, face);
}

void CardRenderer::Clear() {
    if (!theCardRenderer) return;
    CardRenderer& self = *theCardRenderer;
    self.renderTexture_ = self.camera->target = nullptr;
    self.atlas_.reset();
    self.cards_.clear();
    self.playerCards_.clear();
}

CardRenderer::CardRenderState CardRenderer::RenderCard(EntityId cardId, CardRenderState face) {
    if (!StaticDataManager::GetEntity(cardId)) {
        LOG_ERROR("No card found for id: " + std::to_string(cardId));
        return face;
    }
    if (!atlas_) {  // created together, so that both keep the same size if the screen changes
        const Size size = GetDeviceCardSize();
        atlas_.emplace(size.width, size.height, facesPageSide, facesPageSide);
        renderTexture_ = std::make_shared<Texture>(Texture::Kind::Target, size.width, size.height, "RenderCard");
    }
    const GlyphAtlas::AtOnce letters;
    camera->target = renderTexture_;
    camera->isInterface = true;
    studio->mode = Canvas::Mode::Camera;
    studio->camera = camera;
    studio->scaleFactor = static_cast<float>(Screen::Height()) / CardHeight;
    studio->Object().SetActive(true);
    cardView->SetCard(cardId, face.isPlayers, face.isPlayers, face.cardLevel, face.state);
    studio->FitToScreen();
    Layout::Rebuild(studio->Object());
    Drawing::Render(*camera, renderTexture_, &studio->Object());
    studio->Object().SetActive(false);

    const TexturePtr& picture = cardView->picture->GetSprite()->texture;
    face.awaited = picture->isAwaited ? picture : nullptr;
    face.awaitedVersion = picture->Version();
    face.sprite =
        atlas_->WriteTextureToAtlas(*renderTexture_, face.atlasPosition, renderTexture_->Size().y / CardHeight);
    face.atlasPosition = atlas_->LastWrittenPostion();
    return face;
}

ELEMENT(CardRenderer);

}  // namespace Korrund
