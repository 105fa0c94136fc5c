// Shows the side tower's statistics and its skins.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/stats/CardStatList.h"
#include "Tovrenn.Runtime/collection/towers/SkinWidget.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "base/Format.h"

namespace Korrund {

// Shows the skins as tiles, the worn one large, and the tower's statistics. Clicks on the tiles
// are passed on through onSkinSelected, so the presenter deals with ids and not with tiles.
class TowersView : public AnimatorView {
public:
    Ref<HeroSkinWidget> worn;
    Ref<CardStatList> statList;
    Rows<SkinWidget> skins;
    Ref<Label> text;
    PARTS(worn, statList, skins, text)

    Signal<std::uint32_t> onSkinSelected;

    void SetSkins(const std::vector<TowerSkinData>& all) {
        // The connection goes into whileShown, as the rows are filled again with every SetSkins
        // and a tile must not report a click twice.
        skins.Show(all, [this](SkinWidget& tile, const TowerSkinData& skin, Subscriptions& whileShown) {
            tile.SetData(skin);
            whileShown += tile.onClick.Connect([this](std::uint32_t id) { onSkinSelected(id); });
        });
        // If no skin is marked as selected, the large picture stays as it was.
        const auto selected = std::ranges::find(all, true, &TowerSkinData::selected);
        if (selected != all.end()) worn->LoadSkin(selected->assetId);
    }
    void SetStats(std::span<const CardStat> stats, int level) {
        // No next level is given, so the rows show no change. Levels count from 0, hence the 1
        // added for the text below: 4 is shown as 5.
        statList->SetStats(stats, {.level = level});
        text->SetText(Format(Localisation::GetLocaleText("gui", "cardinfo_level"), level + 1));
    }
};
VIEW(TowersView);

FAKE_PRESENTER(TowersView, [](TowersView& view) {
    view.SetSkins({{.assetId = "SideTower01", .selected = true}, {.assetId = "SideTower01", .locked = true}});
    view.SetStats({}, 4);
})

class TowersPresenter : public BlurObserverPresenter<TowersView> {
public:
    explicit TowersPresenter(const ScreenContext& context) : BlurObserverPresenter(context) {
        // Both results are stored for LoadStats, which needs the map but passes the description on
        // even if it is null.
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>("stats", [this](auto map) { statsMap_ = map; }));
        AddDependantOperation(ContentInstancier::GetCardDescription(
            "sidetower", [this](auto description) { cardDescription_ = description; }));
    }

protected:
    void Setup() override {
        // The worn skin and the owned ones are watched separately, but either change rebuilds the
        // whole list, since the mark and the tiles are made together.
        Observe("/game/player/towerid", &TowersPresenter::LoadSkins);
        Observe("/game/player/towers*", &TowersPresenter::LoadSkins);
    }
    void OnViewOpened() override {
        untilClosed += view->onSkinSelected.Connect([this](std::uint32_t id) { Wear(id); });
        LoadSkins();
        LoadStats();
    }

private:
    // Shows the chosen skin at once. If the player chooses again before the servers have answered, only his last choice
    // is sent.
    void Wear(std::uint32_t id) {
        // The worn skin may be ignored only while no request is open. If skin 1 is worn and the
        // player takes 2 and then 1 again, the 1 must be kept, or the answer for 2 would leave him
        // with 2.
        if (!chosen_ && id == Session().playerManager()->GetCurrentTowerSkin()) return;
        // Read before chosen_ is set, as afterwards it would always be true.
        const bool isAsking = chosen_.has_value();
        chosen_ = id;
        LoadSkins();
        if (!isAsking) AskFor(id);
    }
    // Sends one request at a time. Choosing 2, 3 and 4 quickly sends 2, and once that has
    // succeeded, 4. A failure drops the later choice too, and the list goes back to the skin that
    // the player manager reports.
    void AskFor(std::uint32_t id) {
        // Tied to the presenter and not to the open view, so a last choice can still be sent after
        // closing; the view is therefore checked before it is used.
        untilDisposed += Send(Requests::EditTowerSkin, {id}, [this, id](const Outcome<>& outcome) {
            if (outcome && chosen_ != id) return AskFor(*chosen_);
            chosen_.reset();
            if (view) LoadSkins();
        });
    }
    // Lists the standard skin first, then the owned ones, then the free ones. Needs an open view.
    void LoadSkins() {
        IPlayerManager& player = *Session().playerManager();
        std::vector<EntityId> ids = player.GetTowers();
        // A free skin that the player also owns is not added again.
        for (const GTower& free : StaticDataManager::GetInitialTransaction()->FreeTowers)
            if (!std::ranges::count(ids, free.Tower)) ids.push_back(free.Tower);
        std::vector<TowerSkinData> skins{{.id = EditTowerSkinBody::Standard, .assetId = "SideTower01"}};
        // Ids without item data are left out, as there is no asset id to show.
        for (const EntityId id : ids)
            if (const GItem* item = StaticDataManager::GetEntityComponent<GItem>(id))
                skins.push_back({.id = static_cast<std::uint32_t>(id), .assetId = item->assetId});
        // An unanswered choice goes before the stored skin, so the mark moves at the tap and not
        // at the answer.
        for (TowerSkinData& skin : skins) skin.selected = skin.id == chosen_.value_or(player.GetCurrentTowerSkin());
        view->SetSkins(skins);
    }
    void LoadStats() {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        if (!player || !statsMap_) return;
        // NamedStats works on a card, so one is made up here to stand for a single tower.
        GCard tower;
        tower.matchObj = 528, tower.objectCount = 1;
        view->SetStats(NamedStats(tower, cardDescription_.get(), *statsMap_), static_cast<int>(player->level));
    }

    std::optional<std::uint32_t> chosen_;  // set until the servers have answered
    std::shared_ptr<const AssetMap> statsMap_;
    std::shared_ptr<const CardDescription> cardDescription_;
};

void ShowTowers(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<TowersPresenter>(context));
}

}  // namespace Korrund
