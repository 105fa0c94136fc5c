/*
 * Drives a match model with hand-made players, entities and views to check sides, names, removal,
 * the life of views, salvos and rest time. Players and entities join a match in Setup, and the
 * match then keeps them. Views are requested while the scene is shown, and the test answers when
 * it likes, which opens a gap in which the entity may be hidden again. Whether a view returns to
 * its pool at once depends on whether its entity has died.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Match/model/IEntityViews.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

struct View : IEntityView {
    std::shared_ptr<MatchEntity> entity;
    bool isPooled = false;

    void SetEntity(std::shared_ptr<MatchEntity> e) override { entity = std::move(e); }
    void SetWorldPosition(Vec3, bool) override {}
    Vec3 WorldPosition() const override { return {}; }
    void OnSpawn() override {}
    void OnTickLogic(float) override {}
    void OnDie() override {}
    void OnTakeDamage() override {}
    void OnWillChangeTarget(int, double) override {}
    void OnTargetChanged(int, double) override {}
    void OnUseSkill(int) override {}
    void OnEndSkill(int, const MatchSkillEndData&) override {}
    void OnChainSkill(const std::shared_ptr<MatchSkillData>&, MatchEntity*) override {}
    void ReturnToPool() override {
        isPooled = true;
        // The entity is cleared before HideScene is called, so a ReturnToPool from within finds
        // none and stops. The local pointer keeps the entity alive during the call.
        if (const auto e = std::exchange(entity, nullptr)) e->HideScene(true);
    }
};

struct DeploymentView : IDeploymentView {
    int shown = 0;
    void SetData(Vec3, std::shared_ptr<MatchDeploymentData>) override { shown++; }
    void ReturnToPool() override {}
};

// Delivers views of entities when the test asks for it, and views of deployments at once.
struct Views : IEntityViews {
    DeploymentView deployment;

    // A request is listed in `waiting` for exactly as long as it lives. The model cancels it by
    // destroying it, so an empty list proves that nothing is being asked for.
    struct Waiting : ViewRequest {
        Views& views;
        Callback<IEntityView> callback;
        Waiting(Views& v, Callback<IEntityView> c) : views(v), callback(std::move(c)) { views.waiting.push_back(this); }
        ~Waiting() override { std::erase(views.waiting, this); }
    };
    std::vector<Waiting*> waiting;

    // Answers the oldest request. The callback is copied first, because handling the view may
    // destroy the request and the callback inside it. With nothing waiting, at() throws and the
    // test fails.
    void Answer(View* view) {
        const auto callback = waiting.at(0)->callback;
        callback(view);
    }
    std::unique_ptr<ViewRequest> Unit(const std::string&, Callback<IEntityView> callback) override {
        return std::make_unique<Waiting>(*this, std::move(callback));
    }
    // The callback runs before this function returns, so the caller holds no request yet when the
    // view arrives. Null means that nothing is left to cancel.
    std::unique_ptr<ViewRequest> Deployment(const std::string&, Callback<IDeploymentView> callback) override {
        callback(&deployment);
        return nullptr;
    }
    std::unique_ptr<ViewRequest> Buff(const std::string&, Callback<IBuffView>) override { return nullptr; }
};

class MatchModel : public StaticDataTest {
protected:
    // A bot gets aiId 9 and a human 0. The local pointer ends with the function, so the returned
    // reference relies on the match keeping the player.
    MatchPlayer& AddPlayer(std::uint64_t owner, std::uint32_t team, bool isHuman = false, const char* name = "") {
        MatchPlayerData data;
        data.owner = owner;
        data.teamId = team;
        data.isHuman = isHuman;
        data.name = name;
        data.aiId = isHuman ? 0 : 9;
        data.isViolent = data.name == "Rude";
        const auto player = std::make_shared<MatchPlayer>();
        player->Setup(game, 100 + owner, data);
        return *player;
    }
    MatchEntity& AddEntity(std::uint64_t id, std::uint64_t owner = 1) {
        MatchEntityData data;
        data.playerId = owner;
        data.objectId = id + 50;
        data.assetId = "frog";
        const auto entity = std::make_shared<MatchEntity>();
        entity->Setup(game, id, data, {});
        return *entity;
    }
    void SetTime(double time) {
        MatchTickData tick;
        tick.mainTime = time;
        game.Tick(tick);
    }

    Views views;  // must outlive the game, which returns its views
    MatchGame game{[] {
        MatchInstanceData data;
        data.optInKi = true;
        return data;
    }()};
};

TEST_F(MatchModel, SidesAreSeenFromTheLocalPlayer) {
    MatchPlayer& foe = AddPlayer(1, 0);
    MatchPlayer& friend_ = AddPlayer(2, 1);
    EXPECT_EQ(foe.GetColor(), BottomPlayerColor);  // without a local player, team 0 is at the bottom
    MatchPlayer& second = AddPlayer(3, 0);
    EXPECT_EQ(second.GetColor(), AllyColor);
    // The human is the local player. Adding one recolours players who are already there: team 0
    // moves from the bottom to the top, and player 2 becomes the ally.
    MatchPlayer& me = AddPlayer(4, 1, true);
    EXPECT_EQ(foe.GetColor(), TopPlayerColor);
    EXPECT_EQ(friend_.GetColor(), AllyColor);
    EXPECT_EQ(me.GetColor(), BottomPlayerColor);
    EXPECT_EQ(game.GetTeammate(), &friend_);
    // Players 1 and 3 are both opponents; the one added first is returned.
    EXPECT_EQ(game.GetOpponantPlayer(), &foe);
}

TEST_F(MatchModel, BotsAreMarkedInTheirNamesOnce) {
    // Trainer stays unmarked and an existing mark isn't doubled. A violent name is masked without
    // its mark, so the mark stays readable.
    const std::pair<const char*, const char*> cases[] = {
        {"Trainer", "Trainer"}, {"[BOT] Ada", "[BOT] Ada"}, {"Ada", "[BOT] Ada"}, {"Rude", "[BOT] ******"}};
    std::uint64_t owner = 0;
    for (const auto& [name, expected] : cases) EXPECT_EQ(AddPlayer(++owner, 0, false, name).data.name, expected);
}

TEST_F(MatchModel, EntitiesAreRemovedInReverseOrder) {
    AddPlayer(1, 0);
    std::vector<std::uint64_t> gone;
    const auto subscription = game.onEntityRemoved.Connect([&](MatchEntity& entity) { gone.push_back(entity.ctrlId); });
    auto match = std::make_unique<MatchGame>();
    const auto removed = match->onEntityRemoved.Connect([&](MatchEntity& entity) { gone.push_back(entity.ctrlId); });
    const std::shared_ptr<MatchEntity> a = std::make_shared<MatchEntity>(), b = std::make_shared<MatchEntity>();
    a->Setup(*match, 1, {}, {});
    b->Setup(*match, 2, {}, {});
    a->SetTarget(0, b.get(), 0);
    b->Discard();
    // The second call must do nothing: entity 2 occurs once in the list below. `a` keeps it as its
    // target until the match ends.
    b->Discard();
    EXPECT_EQ(a->MainTarget(), b.get());
    AddEntity(3);
    match = nullptr;
    EXPECT_THAT(gone, ElementsAre(2, 1));  // entity 3 belongs to another match, which goes on
    EXPECT_FALSE(a->MainTarget());
    // `a` outlives its match because the test holds it, so dying and being discarded must work
    // without one.
    a->Die(1);
    a->Discard();
}

TEST_F(MatchModel, AViewArrivesOnlyWhileItsEntityNeedsIt) {
    View view;
    game.SetViews(&views);
    MatchEntity& entity = AddEntity(1);
    int visible = 0;
    const auto subscription = game.onEntityVisible.Connect([&](MatchEntity&) { visible++; });
    EXPECT_TRUE(views.waiting.empty());
    game.ShowScene();
    EXPECT_EQ(views.waiting.size(), 1u);
    entity.ShowScene();  // the view has already been requested
    EXPECT_EQ(views.waiting.size(), 1u);
    // Hiding the scene drops the unanswered request, so no view can arrive for a hidden entity.
    game.HideScene();
    EXPECT_TRUE(views.waiting.empty());
    EXPECT_EQ(visible, 0);

    game.ShowScene();
    entity.ShowScene();
    views.Answer(&view);
    EXPECT_EQ(visible, 1);
    EXPECT_EQ(view.entity.get(), &entity);
    entity.Die(3);
    // An entity dies once: the later time 4 doesn't replace 3.
    entity.Die(4);
    EXPECT_EQ(entity.DeathTime(), 3);
    entity.Discard();
    EXPECT_FALSE(view.isPooled);  // still playing its death animation
    EXPECT_FALSE(entity.GetScene());
    view.ReturnToPool();

    View other;
    // The scene is shown, so the new entity asks for its view at once. It hasn't died, and hiding
    // the scene therefore returns the view without delay.
    AddEntity(2);
    views.Answer(&other);
    game.HideScene();
    EXPECT_TRUE(other.isPooled);
}

TEST_F(MatchModel, ADeploymentIsSeenOnce) {
    game.SetViews(&views);
    game.ShowScene();
    MatchDeploymentData data;
    data.assetId = "comet";
    const auto comet = std::make_shared<MatchDeployment>();
    // Setup finds the scene shown and requests the view by itself; the request is answered on the
    // spot.
    comet->Setup(game, 1, data, {});
    comet->ShowScene();  // playing a card also requests the view
    EXPECT_EQ(views.deployment.shown, 1);
}

TEST_F(MatchModel, SalvosShareTheirUseUnlessItWasInterrupted) {
    struct Feed : IMatchFeed {
        std::vector<std::uint32_t> salvos;
        void UseSkill(const MatchEntity&, int, const MatchSkillData& skill) override { salvos.push_back(skill.salve); }
    } feed;
    game.ReportTo(&feed);
    MatchEntity& entity = AddEntity(1);
    const auto salvo = [](std::uint32_t number) {
        auto skill = std::make_shared<MatchSkillData>();
        skill->salve = number;
        skill->maxSalves = 3;
        return skill;
    };
    const auto first = salvo(1);
    entity.UseSkill(0, first);
    // The second salvo continues the use begun by the first: the entity keeps the first object and
    // raises its number from 1 to 2 in place. An interrupted use can't be continued, so the third
    // salvo replaces it.
    entity.UseSkill(0, salvo(2));
    EXPECT_EQ(entity.GetSkillData(0), first);
    EXPECT_EQ(first->salve, 2u);
    first->isInterupt = true;
    const auto third = salvo(3);
    entity.UseSkill(0, third);
    EXPECT_EQ(entity.GetSkillData(0), third);
    // This use adds no report; the feed stays at three entries.
    entity.UseSkill(2, first);
    EXPECT_THAT(feed.salvos, ElementsAre(1, 2, 3));
    // The feed is a local object and is destroyed before the game, so it has to be detached here.
    game.ReportTo(nullptr);
}

TEST_F(MatchModel, TimeInWhichAUnitIsHeldStillDoesNotCountAsRest) {
    MatchEntity& entity = AddEntity(1);
    MatchSkillEndData end;
    end.time = 9;
    entity.EndSkill(0, end);
    entity.SetSilentTime(10, 12);
    SetTime(11);
    EXPECT_TRUE(entity.IsSilent());
    SetTime(13);
    // Rest began at 9. The hold from 10 to 12 moves that start by 2 less 0.05, to 10.95, which
    // leaves 2.05 at time 13. The next hold, 11 to 13, overlaps it and adds just the second after
    // 12, giving 11.95. The one from 10 to 12.5 covers time already counted and changes nothing.
    EXPECT_NEAR(entity.GetSkillCooldown(), 13 - 10.95, 1e-6);
    entity.SetSilentTime(11, 13);
    EXPECT_NEAR(entity.GetSkillCooldown(), 13 - 11.95, 1e-6);
    entity.SetSilentTime(10, 12.5);
    EXPECT_NEAR(entity.GetSkillCooldown(), 13 - 11.95, 1e-6);
}

}  // namespace
}  // namespace Korrund
