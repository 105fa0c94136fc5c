/*
 * Checks avatars, card pictures, statistic rows and two popups in the lobby. Widgets are built
 * from their scene templates and popups are opened through the same functions with a shared slot,
 * after which Pass lets time run so that loading and answers can finish. Where several requests
 * are made in a row, the last must win. Console commands sent through World prepare the state of
 * the player or the search before a popup opens.
 */
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/stats/CardStatWidget.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

class Cosmetics : public LobbyVisit {
protected:
    // Puts the template on a new object in the persistent scene, so every call gives a fresh
    // widget.
    static SceneObject& Build(std::string_view name) {
        return SceneFiles::BuildTemplate(name, Scenes::Persistent().AddObject("test"));
    }
    // Runs a console command and then lets 0.2 seconds pass for its effect to arrive. A failed
    // ASSERT leaves this helper but not the test that called it.
    void World(const std::string& command) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
        Pass(0.2);
    }
    // Gives the popup a second to load, then finds it by the name of its scene. The result is null
    // if that scene is not there, so callers check it before use.
    AnimatorView* Popup(std::string_view sceneName) {
        Pass(1);
        const Scene* scene = Scenes::Find(sceneName);
        return scene ? scene->Roots().front()->GetInChildren<AnimatorView>() : nullptr;
    }

    PopupSlot slot;
};

TEST_F(Cosmetics, AnAvatarShowsTheLastRequestedPicture) {
    SceneObject& row = Scenes::Persistent().AddObject("test");
    const Image& image = row.Add<Image>();
    Avatar& avatar = row.Add<Avatar>();
    avatar.SetID("av_owl");
    // Set while the picture for "av_owl" may still be on its way; the earlier request must not
    // overwrite this one when it ends.
    avatar.SetSprite(Pictures::Find("avatar/av_boar"));
    Pass(0.2);
    EXPECT_EQ(image.GetSprite()->name, "avatar/av_boar");
    for (const char* withoutAPicture : {"#wallet", "default", "unknown"}) {
        // Goes back to the owl in each round, so that the "00" left by the round before cannot
        // pass for a new result.
        avatar.SetID("av_owl");
        EXPECT_EQ(image.GetSprite()->name, "avatar/av_owl");
        avatar.SetID(withoutAPicture);
        EXPECT_EQ(image.GetSprite()->name, "avatar/00") << withoutAPicture;
    }
}

TEST_F(Cosmetics, AvatarsAreOfferedOnceAndThoseOfTheBetaToItsPlayers) {
    // Opens the choice for a player created at the given time, taps the last avatar offered, and
    // returns how many there were with the id that the callback received.
    const auto lastOffered = [this](const std::string& created) {
        World(R"(player {"created": )" + created + "}");
        std::string chosen;
        ShowAvatarChoice(slot, Context(), "none", [&](const std::string& id) { chosen = id; });
        AnimatorView* popup = Popup("PopupAvatar");
        if (!popup) return std::string("no popup");
        std::vector<Avatar*> offered = popup->Object().GetAllInChildren<Avatar>();
        // The popup also holds avatars whose object is switched off; they are not on offer and
        // would falsify the count.
        std::erase_if(offered, [](const Avatar* avatar) { return !avatar->Object().IsActive(); });
        offered.back()->Object().Get<PlainButton>()->onClick();
        Pass(1);
        return std::to_string(offered.size()) + " " + chosen;
    };
    // The two times differ by one, so the limit is checked exactly: the last moment before it
    // still gets the extra avatar, and the next one does not.
    EXPECT_EQ(lastOffered("1806451199999"), "9 av_first");
    EXPECT_EQ(lastOffered("1806451200000"), "8 07");
}

TEST_F(Cosmetics, OfSeveralPicturesOnlyTheLastStays) {
    SceneObject& frame = Build("HeroSkin");
    // Three loads without a pause between them. If an earlier one were kept, the frame would end
    // with more than one child.
    for (const char* id : {"frog", "heron", "willow"}) frame.Get<HeroSkinWidget>()->LoadSkin(id);
    Pass(0.5);
    ASSERT_EQ(frame.ChildCount(), 1u);
    EXPECT_EQ(frame.Child(0).Get<Image>()->GetSprite()->name, "card/willow");
    frame.Get<HeroSkinWidget>()->Unload();
    Pass(0.1);
    EXPECT_EQ(frame.ChildCount(), 0u);
}

TEST_F(Cosmetics, AChangeOfAStatisticHasOneSign) {
    CardStatWidget& row = *Build("StatRow").Get<CardStatWidget>();
    // The sign of the change and the sign in the format merge into one: "+" with 5 gives "+5%" and
    // not "++5%", and "-" with -5 turns into "+5". A change of 0.3 rounds to zero and shows
    // nothing.
    const struct {
        const char* format;
        float perLevel;
        const char* change;
    } cases[] = {{"{0:0.}", 5, "+5"},     {"{0:0.}", -5, "-5"}, {"{0:0.}", 0.3f, ""}, {"+{0:0.}%", 5, "+5%"},
                 {"+{0:0.}%", -5, "-5%"}, {"-{0:0.}", 5, "-5"}, {"-{0:0.}", -5, "+5"}};
    for (const auto& [format, perLevel, change] : cases) {
        CardStat stat;
        stat.float_value = 100, stat.absolute = perLevel, stat.format = format, stat.isValid = true;
        // One level up, so the change shown equals the amount per level.
        row.SetStat(stat, CardStatWidget::Kind::Value, {.level = 1, .nextLevel = 2});
        EXPECT_EQ(row.diffValue->Text(), change) << format;
    }
}

TEST_F(Cosmetics, TheTrainingPopupListensAgainWhenNoMatchComes) {
    World("search 100");
    ShowTraining(slot, Context());
    AnimatorView* popup = Popup("PopupTraining");
    ASSERT_TRUE(popup);
    popup->Object().FindBelow("btnStart")->Get<PlainButton>()->onClick();
    Pass(1);
    // The popup takes no input while a match is being looked for; quitting the search below has to
    // give it back, or the player would be stuck in it.
    EXPECT_FALSE(popup->Interactable());
    ASSERT_TRUE(MatchManager::RequestQuitMatch());
    Pass(1);
    EXPECT_TRUE(popup->Interactable());
}

}  // namespace
}  // namespace Korrund
