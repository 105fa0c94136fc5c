// ./play --view GalleryCards: card tiles and faces in their states, heroes, and emotes that move when tapped.

#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/cards/CardWidget.h"
#include "Tovrenn.Runtime/ui/emotes/EmoteWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroUnlockWidget.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Fills widgets that the page supplies with made-up cards, heroes and emotes once it has started.
// Started uses the parts by fixed index and without checks, so the page needs five faces, two
// heroes and three emotes, and may have six tiles at most.
class GalleryCards : public Component {
public:
    std::vector<Ref<CardWidget>> tiles;
    std::vector<Ref<CardView>> faces;
    std::vector<Ref<HeroPortraitWidget>> heroes;
    std::vector<Ref<EmoteWidget>> emotes;
    Ref<HeroSkinWidget> skin;
    Ref<HeroUnlockWidget> unlock;
    PARTS(tiles, faces, heroes, emotes, skin, unlock)

    void Started() {
        // The numbers are the level, the copies owned and the copies needed for an upgrade: the
        // frog has 34 of 50, while the heron has more than enough with 24 of 20.
        const MetaCard frog = Owned("frog", 7, 34, 50), heron = Owned("heron", 5, 24, 20);
        MetaCard fresh = Owned("owl", 0, 1, 2), offered = Owned("ember", 0, 0, 0), locked = Owned("tortoise", 0, 0, 0);
        fresh.isNew = locked.locked = true;
        offered.slot = locked.slot = 0xFFFFFFFF;
        offered.price = locked.price = {2000, Currency::Gold};
        const MetaCard best = Owned("snake", StaticDataManager::GetCardMaxLevel(0), 12, 0);
        // The order decides which tile shows which card.
        const MetaCard cards[] = {frog, heron, fresh, best, offered, locked};
        for (std::size_t i = 0; i < tiles.size(); i++) tiles[i]->SetCard(cards[i]);

        // Only the id is taken from this card, so its numbers don't matter.
        const EntityId fenna = Owned("johnbow", 0, 0, 0).staticId;
        faces[0]->DisplayCard(frog.staticId);
        faces[1]->DisplayPlayerCard(heron, CardState::Possesed);
        faces[2]->DisplayPlayerCard(fresh, CardState::New);
        faces[3]->DisplayPlayerCard(locked, CardState::Locked);
        faces[4]->DisplayCard(fenna);

        HeroData hero = HeroData::Of(fenna);
        // Fills a quarter of the bar, 150 of 600.
        hero.level = 6, hero.xp = 150, hero.nextLevelXp = 600;
        hero.showLevel = hero.showXp = true;
        heroes[0]->SetHeroData(hero);
        heroes[1]->SetHeroData(HeroData{.sprite = Pictures::Find("hero/johnbow_heather"), .isSkin = true});
        skin->LoadSkin("volt_storm");
        unlock->Setup("johnbow_name", "johnbow_name", Pictures::Find("icon/medal"));
        // The callback holds its own reference to the widget instead of `this`, and tests both
        // widget and picture, as either may be missing when it is called.
        ContentInstancier::GetCardImage("johnbow", [widget = unlock](SceneObject* picture) {
            if (widget && picture) widget->SetHeroImage(*picture), widget->Validate();
        })->Run();

        emotes[0]->SetEmote(EmoteTileData{1, "smile", true});
        emotes[1]->SetEmote(EmoteTileData{2, "commando_angry", true});
        emotes[2]->SetEmote(EmoteTileData{3, "ghost_kiss", false});
    }

private:
    static MetaCard Owned(std::string_view assetId, int level, std::uint32_t copies, std::uint32_t needed) {
        MetaCard made;
        // Looks through all cards for the asset name, as the ids are not known here. For a name
        // that no card has, id, rarity and points keep their defaults, and the given level and
        // amounts are still filled in.
        for (const EntityId id : StaticDataManager::Cards()) {
            const GCard& card = *StaticDataManager::GetEntityComponent<GCard>(id);
            if (card.assetId != assetId) continue;
            made.staticId = id;
            made.rarity = static_cast<RarityMode>(card.rarity);
            made.cmdPoints = static_cast<std::uint32_t>(card.commandPoints);
        }
        made.level = level, made.amount = copies, made.upgradeCardAmount = needed;
        return made;
    }
};
ELEMENT(GalleryCards);

}  // namespace
}  // namespace Korrund
