/*
 * Provides two tooltips for quests: one with the pictures behind a link in a quest's text, and one
 * with the details of a single quest. Each presenter receives a screen point and an id, loads its
 * own quest model, and looks up the content only when its view opens. The views read the input
 * themselves in each update and close through Back, one when a press begins and the other when it
 * ends.
 */
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Input/Input.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/quests/QuestWidget.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Text.h"

namespace Korrund {

// --- tooltip for a link

// It closes with the next press, which also reaches what lies below: one tap opens the tooltip of another link.
class PopupTooltipQuest : public PopupTooltip {
public:
    Ref<GridGroup> cardList;
    Rows<Image> pictures;
    Ref<SceneObject> noPictures;
    PARTS_FROM(PopupTooltip, cardList, pictures, noPictures)

    void SetSprites(std::vector<SpritePtr> sprites) {
        constexpr int mostColumns = 7;
        // Removed before anything is counted, so that a missing picture leaves no gap and a list
        // of only missing ones shows the replacement object.
        std::erase(sprites, nullptr);
        // The grid is as wide as its content, from 1 to 7 columns: 3 pictures give 3 columns,
        // while 9 give 7 and a second row.
        cardList->columns = std::clamp(static_cast<int>(sprites.size()), 1, mostColumns);
        cardList->Object().SetActive(!sprites.empty());
        noPictures->SetActive(sprites.empty());
        pictures.Show(sprites, [](Image& image, const SpritePtr& sprite) { image.SetSprite(sprite); });
        // Comes last, so that the tooltip is placed with its new content.
        UpdatePosition();
    }

private:
    void OnUpdate() override {
        if (Input::WasPressed()) Back();
    }
};
VIEW(PopupTooltipQuest);

FAKE_PRESENTER(PopupTooltipQuest, [](PopupTooltipQuest& view) {
    view.SetPosition(Utilities::GetScreenPosition(view.Object()));
    view.SetSprites({Pictures::Find("hero/volt"), Pictures::Find("hero/ghost")});
})

namespace {

class TooltipQuestPresenter : public ScreenPresenter<PopupTooltipQuest> {
public:
    TooltipQuestPresenter(const ScreenContext& context, Vec2 point, std::string id)
        : ScreenPresenter(context), point_(point), id_(std::move(id)) {
        for (const auto& loading : model_.Load()) AddDependantOperation(loading);
    }

private:
    void OnViewOpened() override {
        view->SetOrientation(TooltipOrientation::top);
        view->SetPosition(point_);
        view->SetSprites(GetSprites());
    }

    // The id's prefix selects the content: "hero_" gives one portrait, "card_" one card, and
    // "tag_" all matching cards. An id that matches nothing gives an empty list, for which
    // SetSprites shows its replacement object.
    std::vector<SpritePtr> GetSprites() const {
        // Cuts off the 5 characters of the prefix, so "hero_volt" looks up "volt".
        if (id_.starts_with("hero_")) return {model_.HeroPortrait(id_.substr(5))};
        std::vector<SpritePtr> sprites;
        for (const EntityId id : StaticDataManager::Cards()) {
            const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
            if (!card) continue;
            // The asset id is put in lower case, so the link must be written in lower case to
            // match. The search ends here, as a card link means a single picture.
            if (id_ == "card_" + LowerCase(card->assetId)) return {CardRenderer::GetCard(id)};
            if (IsOfTheTag(id, *card)) sprites.push_back(CardRenderer::GetCard(id));
        }
        return sprites;
    }

    // "tag_fire_all" is cut to "fire" and accepts every card with that tag. "tag_fire" accepts
    // only those for which the card manager also has data of the player.
    bool IsOfTheTag(EntityId id, const GCard& card) const {
        if (!id_.starts_with("tag_")) return false;
        const std::string_view tag = std::string_view(id_).substr(4);
        if (tag.ends_with("_all")) return card.HasTag(tag.substr(0, tag.size() - 4));
        return card.HasTag(tag) && Session().cardManager()->GetCardData(id);
    }

    const Vec2 point_;
    const std::string id_;
    QuestModel model_;
};

}  // namespace

void ShowQuestLinkTooltip(PopupSlot& slot, const ScreenContext& context, Vec2 point, std::string linkId) {
    slot.Show(std::make_shared<TooltipQuestPresenter>(context, point, std::move(linkId)));
}

// --- tooltip with the details of the lobby's top quest

// It closes when the next press ends, anywhere on the screen.
class PopupTooltipTopQuest : public PopupTooltip {
public:
    Ref<QuestWidget> questWidget;
    PARTS_FROM(PopupTooltip, questWidget)

    void SetQuest(const std::optional<QuestRowData>& quest) {
        // Without a quest the widget is hidden, so it can't show details that were never set.
        questWidget->Object().SetActive(quest.has_value());
        if (quest) questWidget->SetData(*quest);
        UpdatePosition();
    }

private:
    void OnUpdate() override {
        // The flag remembers that a press began while this tooltip was updating, so the release of
        // an earlier press doesn't close it. A press that begins and ends within one frame still
        // counts, because the release is checked after the flag is set.
        pressed_ |= Input::WasPressed();
        // The exchange clears the flag, so one press calls Back only once.
        if (!Input::IsPressed() && std::exchange(pressed_, false)) Back();
    }
    bool pressed_ = false;
};
VIEW(PopupTooltipTopQuest);

FAKE_PRESENTER(PopupTooltipTopQuest, [](PopupTooltipTopQuest& view) {
    view.SetPosition(Utilities::GetScreenPosition(view.Object()));
    view.SetQuest(QuestModel::Sample(9601, 1));
})

namespace {

class TopQuestTooltipPresenter : public ScreenPresenter<PopupTooltipTopQuest> {
public:
    TopQuestTooltipPresenter(const ScreenContext& context, Vec2 point, std::string guid)
        : ScreenPresenter(context), point_(point), guid_(std::move(guid)) {
        for (const auto& loading : model_.Load()) AddDependantOperation(loading);
    }

private:
    void OnViewOpened() override {
        view->SetOrientation(TooltipOrientation::bottom);
        view->SetPosition(point_);
        // Held in a variable because the quest and list found in it are still used to build the
        // row.
        const std::vector<QuestList> lists = Session().questManager()->GetActiveQuests();
        const FoundQuest found = FindQuest(lists, guid_);
        // The quest may no longer be active when the tooltip opens. Passing the list along gives
        // the row its ending time.
        view->SetQuest(found ? model_.Row(*found.quest, *found.list) : std::nullopt);
    }

    const Vec2 point_;
    const std::string guid_;
    QuestModel model_;
};

}  // namespace

void ShowTopQuestTooltip(PopupSlot& slot, const ScreenContext& context, Vec2 point, std::string guid) {
    slot.Show(std::make_shared<TopQuestTooltipPresenter>(context, point, std::move(guid)));
}

}  // namespace Korrund
