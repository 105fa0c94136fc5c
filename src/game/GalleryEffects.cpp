/*
 * Shows the effects of the game on four pages, with figures of a real match instance as their
 * casters, targets and bearers. Open sets up the match and two players, then lets one of the Show
 * methods place the figures and put a closure into repeated_ for each effect that has to be played
 * again. Update runs these closures in rounds. They hold references to entities of the match, so
 * Disabled must drop them before it frees the instance.
 */
#include "game/GalleryEffects.h"

#include <set>

#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Match/arena/deployments/MatchDeploymentScene.h"
#include "Tovrenn.Match/arena/field/SceneComponents.h"
#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"

namespace Korrund {
namespace {

constexpr double effectRound = 2;  // seconds

// The set sorts the names, because a directory is listed in no fixed order and the places on the
// page follow from it. Files that differ only in their extension count once. A missing folder
// throws.
std::set<std::string> TemplatesIn(std::string_view folder) {
    std::set<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(ProgramFolder() / "content" / folder))
        names.insert(file.path().stem());
    return names;
}

// The first skill of the game's data with that look. Effects of skins have none.
const Entity* SkillShownAs(const std::string& assetId) {
    for (const Entity* entity : CurrentIndex().inOrder)
        if (const auto* skill = GetComponent<GMatchSkill>(entity); skill && skill->sceneAssetId == assetId)
            return entity;
    return nullptr;
}

// Gives the middle of a cell across the page width of 1080, row by row. Index 4 with 3 columns,
// top 220 and height 208 is the second cell of the second row: x 540, y 428.
Vec2 CellOf(std::size_t index, std::size_t columns, float top, float height) {
    return {1080 * (static_cast<float>(index % columns) + 0.5f) / static_cast<float>(columns),
            top + height * static_cast<float>(index / columns)};
}

}  // namespace

std::string GalleryEffects::Open(std::size_t page, Sheet sheet) {
    // Has to come first, since the Show methods place and label everything through sheet_.
    sheet_ = std::move(sheet);
    MatchGame& match = MatchGame::CreateMatchInstance({});
    match.SetViews(&PooledEntityViews());
    // Owner and team get the same number, so the `side` given to Put names the player as well as
    // the team.
    for (const std::uint32_t team : {0, 1}) {
        MatchPlayerData data;
        data.owner = data.teamId = team;
        data.isHuman = team == 0;
        std::make_shared<MatchPlayer>()->Setup(match, team, data);
    }
    match.ShowScene();
    nextRound_ = Clock::Time() + 0.6;  // leaves time for the figures to spawn
    page < 2 ? ShowSkills(page == 1) : page == 2 ? ShowBuffs() : ShowDeployments();
    constexpr const char* titles[PageCount] = {"Blows and shots", "Areas, and heroes' mastery", "What lasts",
                                               "Deployments"};
    return titles[page];
}

void GalleryEffects::Update() {
    if (Clock::Time() < nextRound_) return;
    // Counted from now and not from the time that was due, so a long pause is followed by one
    // round instead of several at once.
    nextRound_ = Clock::Time() + effectRound;
    for (const auto& play : repeated_) play();
}

void GalleryEffects::Disabled() {
    // Loads are cancelled first, so that none of them delivers an effect for entities that are
    // about to go. The pooled effects are collected last, from all roots of the scene.
    loads_.Cancel();
    repeated_.clear();
    MatchGame::FreeInstance();
    for (const auto& root : Scenes::Current().Roots())
        for (auto* effect : root->GetAllInChildren<SimplePoolableObject>())
            if (effect->push) effect->PutInPool();
}

MatchEntity& GalleryEffects::Put(const std::string& assetId, int side, Vec2 at) {
    MatchGame& match = *MatchGame::Instance();
    MatchEntityData data;
    data.assetId = assetId;
    data.playerId = static_cast<std::uint64_t>(side);
    // Counts from 1 and stays unique as long as entities are only added to the match.
    data.objectId = match.Entities().size() + 1;
    data.viewVolume = 0.6f;
    const Vec3 place = sheet_.toWorld(at);
    const auto entity = std::make_shared<MatchEntity>();
    entity->SetTransform({place.x, place.z}, {side == 0 ? -1.0f : 1.0f, 0}, false);
    entity->Setup(match, data.objectId, data, {});
    // The caller gets a plain reference, which is valid only while the match keeps the entity.
    return *entity;
}

void GalleryEffects::ShowSkills(bool ofAreas) {
    std::size_t shown = 0;
    for (const std::string& name : TemplatesIn(ContentFolders::skills)) {
        const Entity* entity = SkillShownAs(name);
        const auto* skill = GetComponent<GMatchSkill>(entity);
        // a skill without range is used at the place of its caster
        if (ofAreas != (skill && skill->maxUseRange == 0)) continue;
        const int side = static_cast<int>(shown % 2);
        const Vec2 at = ofAreas ? CellOf(shown++, 3, 400, 480) : CellOf(shown++, 3, 220, 208);
        sheet_.say(name, at + Vec2{0, ofAreas ? 140.0f : 56.0f});
        if (ofAreas) {
            // The radius is read once, here, so each template on this page needs a skill with an
            // area.
            repeated_.push_back([effect = Prefab("skills/" + name), place = sheet_.toWorld(at), side,
                                 radius = GetComponent<GMatchAreaSkill>(entity)->radii] {
                const SimplePoolableObject* played = effect.TakeAt(place);
                if (!played) return;
                ShowSide(played->Object(), side ? TopPlayerColor : BottomPlayerColor);
                // Only some templates scale with the radius; the others keep their size.
                if (auto* sized = played->Object().Get<ScaleByAuraRadius>()) sized->SetVolume(radius);
            });
            continue;
        }
        // The target belongs to the other side, and both stand in the same row, 250 apart.
        MatchEntity &source = Put("Rifleman", side, at - Vec2{130, 0}), &target = Put("frog", !side, at + Vec2{120, 0});
        source.dir = {-1, 0};
        MatchSkillData use;
        use.assetId = name;
        use.staticId = entity ? entity->id : 0;
        use.maxSalves = skill ? static_cast<std::uint32_t>(skill->salves) : 1;
        // Shots that fly, skills with several salves and templates without a skill get time until
        // the end; a single blow ends at once.
        use.end = !skill || skill->speed > 0 || skill->salves > 1 ? 0.6 : 0;
        // `last` is shared by all rounds and by the load callback. Each round puts back what the
        // previous one left, even if it was loaded later than the call that asked for it.
        repeated_.push_back([this, use, &source, &target, last = std::make_shared<HeldEffects>()] {
            last->PutInPool();
            InstanceAmmo(loads_, use, [use, last, &source, &target](MatchAmmoScene& ammo) {
                ammo.Init(0, use, &source, &target, false);
                last->Add(ammo);
            });
        });
    }
    if (!ofAreas) return;
    shown = 0;
    for (const std::string& name : TemplatesIn(std::string(ContentFolders::ofMatch) + "effects")) {
        if (!name.starts_with("mastery")) continue;
        // The row height of 0 keeps them all on one line, which has room for four.
        const Vec2 at = CellOf(shown++, 4, 1520, 0);
        Put("johnbow", 0, at);
        sheet_.say(name, at + Vec2{0, 110});
        repeated_.push_back([effect = Prefab("effects/" + name), place = sheet_.toWorld(at)] { effect.TakeAt(place); });
    }
}

void GalleryEffects::ShowBuffs() {
    std::size_t shown = 0;
    for (const std::string& name : TemplatesIn(ContentFolders::buffs)) {
        const Vec2 at = CellOf(shown++, 5, 260, 270);
        // `shown` has been raised already, so the first bearer is a boar of side 0, and every
        // third one belongs to side 1.
        MatchEntity& bearer = Put(shown % 2 ? "boar" : "owl", shown % 3 == 0, at);
        MatchEntityBuff& buff = bearer.attr.buffs.emplace_back();
        buff.staticId = 1;
        buff.assetId = name;
        // Needed after the list is changed by hand. Buffs last, so nothing is added to repeated_
        // here.
        bearer.UpdateBuffs();
        sheet_.say(name, at + Vec2{0, 70});
    }
}

// They come from the middle of the page.
void GalleryEffects::ShowDeployments() {
    std::size_t shown = 0;
    for (const EntityId id : StaticDataManager::Cards()) {
        const Entity* card = StaticDataManager::GetEntity(id);
        const auto* deployment = GetComponent<GMatchDeployBehaviour>(card);
        if (!deployment) continue;
        const bool isLine = GetComponent<GMatchDeploySingleLine>(card),
                   isPoint = GetComponent<GMatchDeploySinglePoint>(card);
        // Cards whose effect has no area give null here, and their volume becomes 0.
        const auto* area =
            StaticDataManager::GetEntityComponent<GMatchAreaSkill>(GetComponent<GCard>(card)->matchEffect);
        const bool isAbove = shown < 3;
        // The first three stand in the upper row, the others in two columns below: the fourth at x
        // 270, the fifth at 810.
        const Vec2 at = isAbove ? CellOf(shown, 3, 620, 0) : CellOf(shown - 3, 2, 1340, 0);
        const auto data = std::make_shared<MatchDeploymentData>();
        data->playerId = shown++ % 2;
        data->volume = area ? area->radii : 0;
        data->behaviour = isPoint ? "SinglePoint" : isLine ? "SingleLine" : "MultiArea";
        // A single point gets one action, the others three, 130 apart and leading away from the
        // middle: 620, 490 and 360 above, 1340, 1470 and 1600 below. They start at 0.9, 1.2 and
        // 1.5.
        for (float i = 0; i < (isPoint ? 1 : 3); i++) {
            const Vec3 place = sheet_.toWorld(at + Vec2{0, (isAbove ? -130 : 130) * i});
            MatchDeployActionData& action = data->actions.emplace_back();
            action.posX = place.x, action.posY = place.z;
            action.startTime = action.endTime = 0.9 + 0.3 * i;
        }
        sheet_.say(deployment->sceneAssetId, at + Vec2{0, isAbove ? 140.0f : -140.0f});
        repeated_.push_back([this, data, name = deployment->sceneAssetId, place = sheet_.toWorld(at)] {
            // The inner callback copies the place and the shared data, because the view may arrive
            // after this closure has returned.
            loads_.Instance<MatchDeploymentScene>(ContentFolders::deployments, name,
                                                  [=](MatchDeploymentScene& view) { view.SetData(place, data); });
        });
    }
}

}  // namespace Korrund
