/*
 * Checks the card and emote widgets by building them from their templates under an object of their
 * own, after the lobby has been reached. The first test is about the card faces, which are kept
 * and shared: it compares sprites by identity to see what is reused, and by their uv to see which
 * place on the texture they take.
 */
#include "Engine/SceneFile/SceneFiles.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.Runtime/ui/cards/CardWidget.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

class CardWidgets : public Journey {
protected:
    template <class Widget>
    Widget& Build(std::string_view name) {
        // The scene owns the new widget, and the reference is valid only while that object exists.
        // The template must have the widget on the object that BuildTemplate returns.
        return *SceneFiles::BuildTemplate(name, Scenes::Persistent().AddObject("test")).Get<Widget>();
    }
    static constexpr EntityId frog = 1019, heron = 1105;
};

TEST_F(CardWidgets, AFaceIsMadeOnceAndAPlayersCardKeepsItsPlace) {
    ASSERT_TRUE(Reach("lobby"));
    // The lobby has drawn faces already. Starting from nothing gives the first face the first
    // place, which the end of the test relies on.
    CardRenderer::Clear();
    const SpritePtr plain = CardRenderer::GetCard(frog);
    EXPECT_EQ(CardRenderer::GetCard(frog), plain);
    EXPECT_EQ(CardRenderer::GetCard(987654), nullptr);

    MetaCard card;
    card.staticId = frog;
    const SpritePtr first = CardRenderer::GetPlayerCard(card, CardState::Possesed);
    EXPECT_NE(first->uv, plain->uv);
    EXPECT_EQ(CardRenderer::GetPlayerCard(card, CardState::Possesed), first);
    // A new level needs a new picture, but it is drawn at the place of the old one, so upgrades
    // use up no further space.
    card.level = 1;
    const SpritePtr upgraded = CardRenderer::GetPlayerCard(card, CardState::Possesed);
    EXPECT_NE(upgraded, first);
    EXPECT_EQ(upgraded->uv, first->uv);

    CardRenderer::Clear();
    // After clearing, the places are given out from the start again, so a different card gets the
    // one that the first had.
    EXPECT_EQ(CardRenderer::GetCard(heron)->uv, plain->uv);
}

TEST_F(CardWidgets, OnlyWhatCanBeBoughtShowsItsPrice) {
    ASSERT_TRUE(Reach("lobby"));
    CardWidget& tile = Build<CardWidget>("CardTile");
    // The slot 0xFFFFFFFF stands for a card the player doesn't have. Whether it is locked then
    // decides between Unlocked, with a price, and Locked, without one.
    const struct {
        std::uint32_t slot;
        bool locked, showsPrice, showsCopies;
        CardState state;
    } cases[] = {{3, false, false, true, CardState::Possesed},
                 {0xFFFFFFFF, false, true, false, CardState::Unlocked},
                 {0xFFFFFFFF, true, false, false, CardState::Locked}};
    for (const auto& one : cases) {
        MetaCard card;
        // Each case has a price, so a hidden one follows from the card's state.
        card.staticId = frog, card.slot = one.slot, card.locked = one.locked, card.price = {50, Currency::Gold};
        tile.SetCard(card);
        EXPECT_EQ(tile.State(), one.state);
        EXPECT_EQ(tile.priceGroup->IsActiveSelf(), one.showsPrice);
        EXPECT_EQ(tile.exp->Object().IsActiveSelf(), one.showsCopies);
    }
}

TEST_F(CardWidgets, AnEmoteThatArrivesUnseenPlaysOnceWhenItIsShown) {
    ASSERT_TRUE(Reach("lobby"));
    EmoteWidget& tile = Build<EmoteWidget>("EmoteTile");
    tile.AutoPlay = true;
    // The tile is hidden before the emote is set, so loading ends unseen and the animation has to
    // wait for the tile to be shown.
    tile.Object().SetActive(false);
    tile.SetEmote(EmoteTileData{1, "Smile", true});
    ASSERT_TRUE(FramesUntil([&] { return tile.emoteAssetLoader->Loaded(); }));
    tile.Object().SetActive(true);
    EXPECT_TRUE(tile.IsPlaying());
    ASSERT_TRUE(FramesUntil([&] { return !tile.IsPlaying(); }));
    // Hiding and showing it again must not start the animation a second time.
    tile.Object().SetActive(false);
    tile.Object().SetActive(true);
    EXPECT_FALSE(tile.IsPlaying());
}

}  // namespace
}  // namespace Korrund
