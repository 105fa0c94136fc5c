// Celebrates a new league: first its emblem and cards, then one hero or arena after each tap, and finally all of them
// together.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Input/Input.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/seasons/leagues/LeagueWidgets.h"
#include "Tovrenn.Runtime/seasons/leagues/Screens.h"
#include "Tovrenn.Runtime/ui/CardImageLoader.h"
#include "Tovrenn.Runtime/ui/PictureIn.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/heroes/HeroUnlockWidget.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

class PromotedHero : public Component {
public:
    Ref<HeroUnlockWidget> unlock;
    Ref<CardImageLoader> figure;
    PARTS(unlock, figure)
};
PART(PromotedHero);

// SetLeagueData fills the tiles and hides them; the Presenting state then reveals them one by one,
// and ValidateState shows them all. The states share items_ and presented_ with the view.
class PopupPromotion : public AnimatorView {
public:
    Ref<LocalizeText> leagueName;
    Ref<Image> leagueIcon;
    Rows<CardView> cards;
    Rows<PromotedHero> heroes;
    Rows<ArenaTile> maps;
    Ref<SceneObject> stage;
    PARTS(leagueName, leagueIcon, cards, heroes, maps, stage)

    // `stats`: the asset map that contains the heroes' classes.
    void SetLeagueData(const UILeagueData& data, const std::shared_ptr<const AssetMap>& stats) {
        leagueName->SetId("item", data.emblem.nameId);
        leagueIcon->SetSprite(data.emblem.icon);
        cards.Show(data.cards, [](CardView& card, EntityId id) { card.DisplayCard(id); });
        // Emptied first, because both loops below append to it and would otherwise add to the
        // tiles of an earlier call.
        items_.clear();
        heroes.Show(data.heroes, [&](PromotedHero& tile, const UILeagueData::UIHeroData& hero) {
            tile.unlock->Setup(hero.assetId + "_name", hero.assetId + "_class",
                               PictureIn(stats, hero.assetId + "_class"));
            tile.figure->LoadAsset(hero.assetId);
            items_.emplace_back(&tile.Object());
        });
        maps.Show(data.maps, [&](ArenaTile& tile, const std::string& map) {
            tile.SetMap(map);
            items_.emplace_back(&tile.Object());
        });
        presented_ = 0;
        // A league with neither heroes nor maps needs no stage; NextItem then goes straight to the
        // final state.
        stage->SetActive(!items_.empty());
        for (const auto& item : items_) item->SetActive(false);
    }

protected:
    StatePtr GetOpeningState() override { return std::make_unique<Presenting>(); }

private:
    class ValidateState : public TimedState {
    public:
        ValidateState() : TimedState("Base Layer.Validate") {}
        void Begin() override {
            PopupPromotion& view = View<PopupPromotion>();
            TimedState::Begin();
            // Brings back the tiles that NextItem has hidden, so that heroes and maps are seen
            // together.
            for (const auto& item : view.items_) item->SetActive(true);
            for (std::size_t index = 0; index < view.heroes.Count(); index++) view.heroes.At(index).unlock->Validate();
        }
    };

    class Presenting : public OpeningState {
        // Animator speed after a tap during the opening animation.
        static constexpr float hurried = 10;

        // The final state is registered here, so that NextItem can switch to it by its type.
        void OnInitialized() override { Machine().AddState(std::make_unique<ValidateState>(), typeid(OpenedState)); }
        void Begin() override {
            // Reset on each entry, so that Update recognises the end of the animation again.
            hasOpened_ = false;
            OpeningState::Begin();
        }
        // Goes through three phases. While the animation plays, a tap only speeds it up; the first
        // update after its end shows the first item without a tap; from then on each tap moves one
        // item further.
        void Update(float, const AnimatorState& played) override {
            const bool isPressed = Input::WasPressed();
            if (played.normalizedTime < 1) {
                // exchange returns the old flag and sets it, so the branch below runs once per
                // opening.
                if (isPressed) Machine().GetAnimator()->speed = hurried;
            } else if (!std::exchange(hasOpened_, true)) {
                // Undoes the hurry, which would otherwise carry over to the animations that
                // follow.
                Machine().GetAnimator()->speed = 1;
                View<PopupPromotion>().SetInteractable(true);
                NextItem();
            } else if (isPressed) {
                NextItem();
            }
        }
        // Going back counts as a tap and doesn't close the view here. It is ignored until the
        // opening animation has ended.
        void Back() override {
            if (hasOpened_) NextItem();
        }
        // With one hero and one map, the first call shows the hero, the second hides it and shows
        // the map, and the third finds presented_ equal to the size and switches to ValidateState.
        void NextItem() {
            PopupPromotion& view = View<PopupPromotion>();
            if (view.presented_ == view.items_.size()) return Machine().SwitchState(typeid(ValidateState));
            if (view.presented_ > 0) view.items_[view.presented_ - 1]->SetActive(false);
            // presented_ is the index of the next item before the increment, and the number of
            // items shown after it.
            view.items_[view.presented_++]->SetActive(true);
        }

        bool hasOpened_ = false;
    };

    std::vector<Ref<SceneObject>> items_;  // heroes, then maps
    // How many items have been shown so far; never more than items_.size().
    std::size_t presented_ = 0;
};
VIEW(PopupPromotion);

namespace {

class PromotionPresenter : public BlurPresenter<PopupPromotion> {
public:
    PromotionPresenter(const ScreenContext& context, EntityId leagueId) : BlurPresenter(context), leagueId_(leagueId) {
        // Both maps are used in OnViewOpened: "stats" for the pictures of the hero classes,
        // "leagues" for the emblem.
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "stats", [this](std::shared_ptr<const AssetMap> map) { statsMap_ = std::move(map); }));
        AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
            "leagues", [this](std::shared_ptr<const AssetMap> map) { leaguesMap_ = std::move(map); }));
    }

private:
    void OnViewOpened() override { view->SetLeagueData(UILeagueData::Of(leaguesMap_.get(), leagueId_), statsMap_); }

    const EntityId leagueId_;
    std::shared_ptr<const AssetMap> statsMap_, leaguesMap_;
};

}  // namespace

void ShowPromotion(PopupSlot& slot, const ScreenContext& context, EntityId leagueId, std::function<void()> closed) {
    slot.Show(std::make_shared<PromotionPresenter>(context, leagueId), std::move(closed));
}

FAKE_PRESENTER(PopupPromotion, [](PopupPromotion& view) {
    const AssetMap emblems = SampleEmblems();
    // Previews the second league of the static data, without a map for the class pictures.
    view.SetLeagueData(UILeagueData::Of(&emblems, StaticDataManager::Leagues()[1]), nullptr);
})

}  // namespace Korrund
