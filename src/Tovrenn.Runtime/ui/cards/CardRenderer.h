#pragma once

#include <map>
#include <optional>

#include "Engine/Canvas.h"
#include "Tovrenn.Runtime/ui/cards/CardViewRenderer.h"
#include "Tovrenn.Runtime/ui/cards/RenderAtlas.h"

namespace Korrund {

struct MetaCard;

// Renders the pictures of cards, each only once, and keeps them until the next login. It creates itself from its
// template on first use, and outlives all scenes.
class CardRenderer : public Component {
public:
    static constexpr int CardWidth = 300, CardHeight = 480;
    struct Size {
        int width = 0, height = 0;
    };

    // Without level and cost. Null when the id isn't a card's.
    static SpritePtr GetCard(EntityId cardId);
    // With level and cost. Each card keeps its slot, so sprites that were returned earlier also show a change of level,
    // state or language.
    static SpritePtr GetPlayerCard(const MetaCard& card, CardState state);
    static void RenderAllCards();  // except the heroes
    static void RefreshAllPlayerCards();
    static void Clear();
    static Size GetDeviceCardSize();  // size of a card's picture in pixels on this screen

    Ref<Corvane::Camera> camera;
    Ref<Canvas> studio;  // active only while a card is being rendered
    Ref<CardViewRenderer> cardView;
    PARTS(camera, studio, cardView)

    void Created();
    void LateUpdate();

private:
    struct CardRenderState {
        bool isPlayers = false;  // the picture shows level and cost
        CardState state = CardState::Possesed;
        int cardLevel = 0;
        int atlasPosition = RenderAtlas::NewSlot;
        SpritePtr sprite{};
        TexturePtr awaited{};  // texture of the card's picture, while it may still be downloading
        std::uint32_t awaitedVersion = 0;
    };
    using Faces = std::map<EntityId, CardRenderState>;

    static CardRenderer& Instance();
    CardRenderState RenderCard(EntityId cardId, CardRenderState face);
    void RenderAgain(Faces& faces, bool onlyArrived);

    Faces cards_, playerCards_;
    TexturePtr renderTexture_;
    std::optional<RenderAtlas> atlas_;
    Subscription languageChange_;
};

}  // namespace Korrund
