/*
 * Checks small widgets on a shared canvas: a badge, a number setter, a fade, and a bot that plays
 * with simulated fingers. The tests act on a widget directly or through the bot and then read its
 * visible state. Heard stands beside a widget on the same object and records the visual events
 * sent there.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/pointer/BotInputModule.h"
#include "Corvane.Runtime/ui/pointer/Draggable.h"
#include "Corvane.Runtime/ui/widgets/FadeIn.h"
#include "Corvane.Runtime/ui/widgets/InputSetter.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"

namespace Corvane {
namespace {

using testing::ElementsAre;

class Heard : public Component, public IVisualEventHandler {
public:
    std::vector<int> events;
    void OnVisualEvent(int hash) override { events.push_back(hash); }
};

class Widgets : public testing::Test {
protected:
    Widgets() {
        Screen::SetSize(1080, 1920);
        canvas.Add<Canvas>();
    }
    ~Widgets() override { Engine::Reset(); }
    SceneObject& canvas = Scenes::Persistent().AddObject("canvas");
};

TEST_F(Widgets, ABadgeTellsWhenItsNumberGrows) {
    SceneObject& object = canvas.AddChild("badge");
    auto& badge = object.Add<NotificationBadge>();
    auto& label = object.AddChild("numberText").Add<Label>();
    badge.numberText = &label;
    auto& heard = object.Add<Heard>();
    std::vector<std::size_t> counts;
    for (const int number : {0, 3, 3, 5, 2}) {
        badge.SetNumber(number);
        counts.push_back(heard.events.size());
        EXPECT_EQ(object.IsActive(), number > 0);
    }
    // One event is there after the first call, although its number is 0. The steps to 3 and 5 add
    // one each; the repeated 3 and the fall to 2 add none.
    EXPECT_THAT(counts, ElementsAre(1, 2, 2, 3, 3));
    badge.SetNumber(1200);
    EXPECT_EQ(label.Text(), "1,200");
}

TEST_F(Widgets, ANumberStaysBetweenItsEnds) {
    SceneObject& object = canvas.AddChild("setter");
    object.SetActive(false);
    auto& setter = object.Add<InputSetter>();
    auto& more = object.AddChild("more").Add<Button>();
    auto& less = object.AddChild("less").Add<Button>();
    setter.btnMore = &more;
    setter.btnLess = &less;
    // From 9 a step of 3 would reach 12; the setter stops at its upper end, 10, and switches the
    // button off.
    setter.increaseValue = 3;
    object.SetActive(true);
    EXPECT_FALSE(less.IsInteractable());
    setter.SetValue(9);
    PointerEvent tap;
    more.OnPointerClick(tap);
    EXPECT_EQ(setter.GetValue(), 10);
    EXPECT_FALSE(more.IsInteractable());
    EXPECT_TRUE(less.IsInteractable());
}

TEST_F(Widgets, WhatFadesInGetsItsOwnAlphaBack) {
    SceneObject& object = canvas.AddChild("picture");
    auto& panel = object.Add<Panel>();
    panel.SetColor({1, 1, 1, 0.8f});
    object.Add<FadeIn>();
    EXPECT_EQ(panel.GetColor().a, 0);
    // After 0.225 s the alpha is 0.6, three quarters of the panel's own 0.8, as in an even fade
    // over 0.3 s.
    for (int i = 0; i < 3; i++) Engine::Frame(0.075f);
    EXPECT_NEAR(panel.GetColor().a, 0.6f, 0.01f);
    object.SetActive(false);  // during the fade
    // Switching off must restore the full alpha at once; otherwise the next fade would take the
    // half-faded value as its goal.
    EXPECT_FLOAT_EQ(panel.GetColor().a, 0.8f);
    object.SetActive(true);
    for (int i = 0; i < 6; i++) Engine::Frame(0.075f);
    EXPECT_FLOAT_EQ(panel.GetColor().a, 0.8f);
}

TEST_F(Widgets, ABotTapsAndDragsWithFiveFingers) {
    SceneObject& object = canvas.AddChild("button");
    object.Place().SetSize({400, 400});
    object.Add<Panel>();
    auto& button = object.Add<Button>();
    auto& heard = object.Add<Heard>();
    int clicks = 0;
    const Subscription counting = button.onClick.Connect([&] { clicks++; });
    BotInputModule bot;
    // More presses than the bot has fingers: each finger is free again after its press.
    for (int i = 0; i < 7; i++) bot.PressAt({540, 960});
    EXPECT_EQ(clicks, 7);
    EXPECT_THAT(heard.events, testing::Each(GenerateNameHash("Button.onClick")));

    SceneObject& card = canvas.AddChild("card");
    card.Place().SetSize({100, 100});
    card.Place().SetPosition({100, 100, 0});
    card.Add<Panel>();
    card.Add<Draggable>();
    // Five drags of 5 s occupy the five fingers and the sixth finds none. They run at x = 900,
    // away from the button and the card.
    for (int i = 0; i < 6; i++) bot.DragDrop({900, 1900}, {900, 1000}, 5);
    const auto frame = [&] {
        Engine::Frame(0.1f);
        bot.Update();
    };
    frame();
    bot.DragDrop({100, 100}, {600, 100}, 0.2f);  // no finger is free
    for (int i = 0; i < 3; i++) frame();
    EXPECT_EQ(card.Place().Position().x, 100);
    // Sixty frames are 6 s, enough for the long drags to end and free their fingers.
    for (int i = 0; i < 60; i++) frame();
    bot.DragDrop({100, 100}, {600, 100}, 0.2f);
    for (int i = 0; i < 3; i++) frame();
    EXPECT_NEAR(card.Place().Position().x, 600, 0.1f);
    // After three frames the card has arrived but is still held; the release comes with the
    // fourth.
    EXPECT_TRUE(card.Get<Draggable>()->IsDragging());
    frame();
    EXPECT_FALSE(card.Get<Draggable>()->IsDragging());
}

}  // namespace
}  // namespace Corvane
