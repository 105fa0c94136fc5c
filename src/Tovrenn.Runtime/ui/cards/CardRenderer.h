#pragma once

#include <map>
#include <optional>

#include "Engine/Canvas.h"
#include "Tovrenn.Runtime/ui/cards/CardViewRenderer.h"
#include "Tovrenn.Runtime/ui/cards/RenderAtlas.h"

namespace Korrund {

struct MetaCard;

// Photographs the faces of cards, each once, and keeps them until the next login. It makes itself from its template
// when it is first asked, and outlives all scenes.
class CardRenderer : public Corvane::Component {
public:
    static constexpr int CardWidth = 300, CardHeight = 480;
    struct Size {
        int width = 0, height = 0;
    };

    // Without level and cost. Null for an id that is no card.
    static Corvane::SpritePtr GetCard(EntityId cardId);
    // With both. A card keeps its place: after a change of level, state or language, earlier sprites show that too.
    static Corvane::SpritePtr GetPlayerCard(const MetaCard& card, CardState state);
    static void RenderAllCards();  // but the heroes
    static void RefreshAllPlayerCards();
    static void Clear();
    static Size GetDeviceCardSize();  // pixels of a face on this screen

    Corvane::Ref<Corvane::Camera> camera;
    Corvane::Ref<Corvane::Canvas> studio;  // switched on only for a photograph
    Corvane::Ref<CardViewRenderer> cardView;
    PARTS(camera, studio, cardView)

    void Created();
    void LateUpdate();

private:
    struct CardRenderState {
        bool isPlayers = false;  // shows level and cost
        CardState state = CardState::Possesed;
        int cardLevel = 0;
        int atlasPosition = RenderAtlas::NewSlot;
        Corvane::SpritePtr sprite{};
        Corvane::TexturePtr awaited{};  // of its picture, when that may still be on its way to this device
        std::uint32_t awaitedVersion = 0;
    };
    using Faces = std::map<EntityId, CardRenderState>;

    static CardRenderer& Instance();
    CardRenderState RenderCard(EntityId cardId, CardRenderState face);
    void RenderAgain(Faces& faces, bool onlyArrived);

    Faces cards_, playerCards_;
    Corvane::TexturePtr renderTexture_;
    std::optional<RenderAtlas> atlas_;
    Corvane::Subscription languageChange_;
};

}  // namespace Korrund
