// The chest that tokens fill after the last tier: the contents of its levels, and its opening after the end of the
// pass.

#include <algorithm>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/ChestContents.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Format.h"

namespace Korrund {

// One row of the level list. The sample at the end fills it by position, so a field added in the
// middle shifts the values there.
struct WarChestInfo {
    int level = 0, tokens = 0;  // level from 0; tokens after the last tier
    // totalCards leaves out the legendary cards; LevelsOf subtracts them.
    ChestContents::Range totalCards{}, goldAmount{};
    int rareDrawCount = 0, epicDrawCount = 0;
    bool current = false;  // highest level that was reached
};

class WarChestInfoWidget : public Component {
public:
    Ref<Label> level, tokens, totalCards, rareCards, epicCards, goldAmount;
    Ref<SceneObject> highlight;
    PARTS(level, tokens, totalCards, rareCards, epicCards, goldAmount, highlight)

    void SetData(const WarChestInfo& info) {
        highlight->SetActive(info.current);
        level->SetText(Format("{0:N0}", info.level + 1));
        tokens->SetText(Format("{0:N0}", info.tokens));
        totalCards->SetText(TextOf(info.totalCards));
        goldAmount->SetText(TextOf(info.goldAmount));
        rareCards->SetText(UIConfiguration::FormatQuantity(info.rareDrawCount));
        epicCards->SetText(UIConfiguration::FormatQuantity(info.epicDrawCount));
    }

private:
    // A range with equal ends becomes a single number: 5 to 5 reads "5", 20 to 26 reads "20 - 26".
    // Both ends are passed either way, and the short pattern uses only the first.
    static std::string TextOf(ChestContents::Range range) {
        return Format(range.min == range.max ? "{0:N0}" : "{0:N0} - {1:N0}", range.min, range.max);
    }
};
PART(WarChestInfoWidget);

class PopupWarchestInfo : public AnimatorView {
public:
    Rows<WarChestInfoWidget> levels;
    Ref<LocalizeText> arena;
    PARTS(levels, arena)

    void SetChestsInfo(const std::vector<WarChestInfo>& rows) {
        levels.Show(rows, [](WarChestInfoWidget& row, const WarChestInfo& info) { row.SetData(info); });
    }
};
VIEW(PopupWarchestInfo);

class PopupBattlepassResult : public AnimatorView {
public:
    Ref<Label> chestLevel;
    Ref<Button> chestButton, openBtn;
    PARTS(chestLevel, chestButton, openBtn)
};
VIEW(PopupBattlepassResult);

namespace {

// Builds one row per chest level, with the contents that the level's chest has in the given
// league. Without a war chest the list is empty. If `reached` matches no index, for example -1, no
// row is highlighted.
std::vector<WarChestInfo> LevelsOf(const GWarChest* warChest, EntityId leagueId, int reached) {
    std::vector<WarChestInfo> rows;
    for (int index = 0; warChest && index < std::ssize(warChest->levels); index++) {
        const WarChestLevel& level = warChest->levels[static_cast<std::size_t>(index)];
        const EntityId id = StaticDataManager::GetChestForLeague(level.chest, leagueId);
        const auto* chest = StaticDataManager::GetEntityComponent<GCycleChest>(id);
        // A level whose chest has no data is left out, but the others keep their own index, so the
        // numbers shown can have a gap.
        if (!chest) continue;
        const ChestContents contents = ChestContents::Of(id);
        // The legendary share is taken off both ends. A chest of 20 to 30 cards with one legendary
        // drop of 1 to 2 cards gives 19 to 28.
        rows.push_back({.level = index,
                        .tokens = level.tokens,
                        .totalCards = {contents.cards.min - chest->LegendaryDrops * chest->LegendaryMin,
                                       contents.cards.max - chest->LegendaryDrops * chest->LegendaryMax},
                        .goldAmount = contents.gold,
                        .rareDrawCount = chest->RareDrops,
                        .epicDrawCount = chest->EpicDrops,
                        .current = index == reached});
    }
    return rows;
}

class WarchestInfoPresenter : public PopupPresenter<PopupWarchestInfo> {
public:
    // The rules of the pass are dereferenced without a test, so ShowWarchestInfo has to check them
    // first. The rows are computed here, and no reference to the pass is kept.
    WarchestInfoPresenter(const ScreenContext& context, EntityId leagueId, const WarPassData& pass)
        : PopupPresenter(context),
          leagueId_(leagueId),
          rows_(LevelsOf(RulesOf(&pass)->GetWarChest(), leagueId, WarChestLevelOf(pass))) {}

private:
    void OnViewOpened() override {
        view->SetChestsInfo(rows_);
        // The name's text key is the league's asset id plus "_name", as in "league_heron_name".
        // For an unknown league the label keeps its text.
        if (const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId_))
            view->arena->SetId("item", league->sceneAssetId + "_name");
    }

    const EntityId leagueId_;
    const std::vector<WarChestInfo> rows_;
};

// Works from the id and the level it is given and does not look the pass up; the caller decides
// that there is a chest to open.
class BattlepassResultPresenter : public PopupPresenter<PopupBattlepassResult> {
public:
    BattlepassResultPresenter(const ScreenContext& context, std::string battlepassId, int chestLevel)
        : PopupPresenter(context), battlepassId_(std::move(battlepassId)), chestLevel_(chestLevel) {}

private:
    void OnViewOpened() override {
        view->chestLevel->SetText(Format("{0:N0}", chestLevel_ + 1));
        // The chest itself and the button below do the same.
        for (Button* button : {view->chestButton.Get(), view->openBtn.Get()})
            untilClosed += button->onClick.Connect([this] { OnOpenChest(); });
    }

    void OnOpenChest() {
        // Captures the quest manager by reference and the id by copy, and nothing of the
        // presenter, so the request does not use `this`. The manager has to outlive it.
        const auto request = [&quests = *Session().questManager(), id = battlepassId_](auto granted) {
            quests.ConsumeWarChest(id, granted);
        };
        // Without this a second tap, on either button, could ask for the same chest again before
        // the first grant is done.
        view->Block();
        // The grant appears from the chest's place on the screen. Only when it is finished is the
        // input freed and this popup closed, which in turn leads to the caller's `closed`.
        ShowGrant(reveal_, Context(), request, {.source = Utilities::GetScreenPosition(view->chestButton->Object())},
                  [this] {
                      view->Unblock(false);
                      Stop();
                  });
    }

    const std::string battlepassId_;
    const int chestLevel_;
    PopupSlot reveal_{*this};
};

}  // namespace

void ShowWarchestInfo(PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                      const std::string& battlepassId) {
    const WarPassData* pass = context.Session().questManager()->GetWarpass(battlepassId);
    // Without rules for that pass nothing opens, and the caller is not told.
    if (RulesOf(pass)) slot.Show(std::make_shared<WarchestInfoPresenter>(context, leagueId, *pass));
}

void ShowBattlepassResult(PopupSlot& slot, const ScreenContext& context, std::string battlepassId, int chestLevel,
                          std::function<void()> closed) {
    slot.Show(std::make_shared<BattlepassResultPresenter>(context, std::move(battlepassId), chestLevel),
              std::move(closed));
}

FAKE_PRESENTER(PopupWarchestInfo, [](PopupWarchestInfo& view) {
    std::vector<WarChestInfo> rows;
    // Each row grows with its level: index 2, the highlighted one, has 180 tokens, 38 to 48 cards
    // and 900 to 1,020 gold. The integer division gives no epic draws for the first four rows, one
    // from index 4 and two from index 8.
    for (int level = 0; level < 10; level++)
        rows.push_back({level,
                        60 * (level + 1),
                        {20 + 9 * level, 26 + 11 * level},
                        {300 * (level + 1), 340 * (level + 1)},
                        2,
                        level / 4,
                        level == 2});
    view.SetChestsInfo(rows);
    view.arena->SetId("item", "league_heron_name");
})

FAKE_PRESENTER(PopupBattlepassResult, [](PopupBattlepassResult& view) { view.chestLevel->SetText("3"); })

}  // namespace Korrund
