/*
 * Goes through all entities of the game's data and notes each asset that the content folder lacks.
 * The check of an entity looks at its components one by one; most ids only need a file in the
 * right folder, while figures are really loaded and compared with what the entity does. Mistakes
 * are collected as lines and don't stop the run, so one pass reports them for all entities.
 */
#include "game/MatchTemplateCheck.h"

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Match/arena/figures/FigureLook.h"
#include "Tovrenn.StaticData/ComponentTable.h"
#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Korrund {
namespace {

class MatchTemplates {
public:
    // Without the file of rewards an empty map is used, so that each badge is reported by
    // CheckReward instead of the whole check failing here.
    MatchTemplates(std::filesystem::path content, std::vector<std::string>& mistakes)
        : content_(std::move(content)),
          mistakes_(mistakes),
          rewards_(FromJson<PrefabMap>(
              ReadFile(content_ / ContentFolders::prefabMaps / "visual_rewards.json").value_or("{}"))) {}

    // The tests don't exclude each other, because one entity may have several of these components.
    // entity_ must be set first, since Tell puts its name before each mistake.
    void Check(const Entity& entity) {
        entity_ = &entity;
        if (const auto* object = GetComponent<GMatchEntity>(&entity)) CheckObject(*object);
        if (const auto* skill = GetComponent<GMatchSkill>(&entity)) Need(ContentFolders::skills, skill->sceneAssetId);
        if (const auto* buff = GetComponent<GMatchBuff>(&entity)) Need(ContentFolders::buffs, buff->assetId);
        if (const auto* deployment = GetComponent<GMatchDeployBehaviour>(&entity))
            Need(ContentFolders::deployments, deployment->sceneAssetId);
        if (const auto* skin = GetComponent<GMatchSkin>(&entity)) {
            Figure(skin->assetId);
            Need(ContentFolders::skills, skin->fxId);
        }
        if (const auto* item = GetComponent<GItem>(&entity);
            item && item->Rtti == static_cast<int>(EntityType::TowerSkin))
            Figure(item->assetId);
        if (const auto* mastery = GetComponent<GMatchMastery>(&entity))
            for (const MasteryLevelBadge& badge : mastery->Badges) CheckReward(badge.assetId);
    }

private:
    void Tell(const std::string& mistake) { mistakes_.push_back(entity_->name + ": " + mistake); }

    // Accepts an empty id, which means that nothing is to be shown. The file is looked for in
    // lower case, but the message also quotes the id as the data spells it. Folder and id are
    // joined as they are, so the folder must bring its own separator.
    void Need(std::string_view folder, const std::string& id) {
        const std::string file = std::string(folder) + LowerCase(id) + ".object";
        if (!id.empty() && !std::filesystem::exists(content_ / file)) Tell("\"" + id + "\" has no template " + file);
    }

    // Returns null for an empty id and for a figure that can't be loaded; the latter is reported
    // here, so callers needn't do so. The pointer belongs to look_ and is valid until the next
    // figure is loaded.
    const FigureLook* Figure(const std::string& id) {
        if (!id.empty()) try {
                // The previous figure is released only after Find has returned the new one, which
                // lets the two share their textures.
                look_ = FigureLook::Find(id);
                for (const std::string* brought : {&look_->remains, &look_->aims})
                    Need(ContentFolders::ofMatch, *brought);
                return look_.get();
            } catch (const Error& error) {
                Tell(error.what());
            }
        return nullptr;
    }

    void CheckObject(const GMatchEntity& object) {
        const FigureLook* look = Figure(object.sceneAssetId);
        if (!look) return;
        const auto* mobile = dynamic_cast<const GMatchMobile*>(&object);
        // Works in one direction only: a figure that offers more than the entity needs is no
        // mistake.
        const auto expect = [&](bool isNeeded, bool isThere, const std::string& attribute) {
            if (isNeeded && !isThere) Tell("the figure \"" + look->name + "\" lacks " + attribute);
        };
        expect(IsSet(object.skillSlotMain), look->weapon != FigureLook::Weapon::None, "fights");
        expect(IsSet(object.aura), look->hasAura, "aura");
        // An entity that isn't mobile, or has no speed, needs no gait.
        expect(mobile && mobile->speed > 0, look->gait, "gait");
        expect(dynamic_cast<const GMatchFactory*>(&object), look->produces, "produces");
    }

    // A badge leads to its template in two steps, through the map of rewards and then the prefab
    // named there, and either can be missing.
    void CheckReward(const std::string& badge) {
        if (const PrefabMap::ItemConfig* reward = rewards_.GetItemConfig(badge))
            Need(ContentFolders::ofMatch, reward->prefab);
        else
            Tell("\"" + badge + "\" has no effect in visual_rewards.json");
    }

    // Must stay declared before rewards_, whose initialiser reads this path after the
    // constructor's parameter has been moved from.
    const std::filesystem::path content_;
    std::vector<std::string>& mistakes_;
    const PrefabMap rewards_;
    const Entity* entity_ = nullptr;
    std::shared_ptr<const FigureLook> look_;  // kept, so that the shared textures aren't freed between two figures
};

}  // namespace

void CheckMatchTemplates(const std::filesystem::path& content, std::vector<std::string>& mistakes) {
    MatchTemplates templates(content, mistakes);
    for (const Entity* entity : CurrentIndex().inOrder) templates.Check(*entity);
}

}  // namespace Korrund
