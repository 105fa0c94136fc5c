// The benefits of clan levels: the table of all levels, and the notice of a new one.

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"
#include "Tovrenn.Runtime/ui/clans/SampleClan.h"
#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

// One row of the table, filled in by PopupClanLevelInfo::ShowLevels; `highlight` marks the row of
// the clan's current level.
class ClanLevelInfoEntry : public Component {
public:
    Ref<Label> xp, level, members, chest;
    Ref<SceneObject> highlight;
    PARTS(xp, level, members, chest, highlight)
};
PART(ClanLevelInfoEntry);

class PopupClanLevelInfo : public AnimatorView {
public:
    Rows<ClanLevelInfoEntry> entries;
    PARTS(entries)

    void ShowLevels(int currentLevel) {
        // Counts from 0, like currentLevel. The callback below advances it through the reference,
        // so it relies on Show filling the rows in the order of the levels and before it returns.
        int index = 0;
        entries.Show(StaticDataManager::GetClanConfig()->levels, [&](ClanLevelInfoEntry& row, const ClanLevelDef& one) {
            // The XP shown in a row is the width of the level before it, which is what a clan has
            // to collect to get there. If the first level spans 0 to 500, the second row shows
            // 500. The first row has no level before it and uses an empty range.
            const auto before =
                index == 0 ? StaticDataManager::XpRange{} : StaticDataManager::GetXpRangeForClanLevel(index - 1);
            // Null when the level's entity lacks this component; members and chests are then shown
            // as 0.
            const auto* gains = StaticDataManager::GetEntityComponent<GClanLevel>(one.level);
            // Must come before the next line, which advances index. With currentLevel 2, the row
            // at index 2 is marked and reads "3".
            row.highlight->SetActive(index == currentLevel);
            row.level->SetText(Format("{0:N0}", ++index));
            row.xp->SetText(Format("{0:N0}", before.max - before.min));
            row.members->SetText(Format("{0:N0}", gains ? gains->maxMembers : 0));
            row.chest->SetText(Format("{0:N0}", gains ? gains->maxSupplyDrops : 0));
        });
    }
};
VIEW(PopupClanLevelInfo);
FAKE_PRESENTER(PopupClanLevelInfo, [](PopupClanLevelInfo& view) { view.ShowLevels(2); })

class ClanLevelInfoPresenter : public PopupPresenter<PopupClanLevelInfo> {
public:
    ClanLevelInfoPresenter(const ScreenContext& context, int currentLevel)
        : PopupPresenter(context), currentClanLevel_(currentLevel) {}

private:
    void OnViewOpened() override { view->ShowLevels(currentClanLevel_); }
    const int currentClanLevel_;
};

class PopupClanLevelUp : public AnimatorView {
public:
    Ref<Label> level, clanName;
    Ref<LocalizeText> newMembers, chestLevel;
    Ref<SceneObject> memberGroup, chestGroup;
    Ref<ClanSymbol> clanSymbol;
    PARTS(level, clanName, newMembers, chestLevel, memberGroup, chestGroup, clanSymbol)

    void ShowLevel(int clanLevel, const ClanProfilData& clan) {
        // The smallest XP of the new level, so xp - 1 still belongs to the level before. Asking
        // for both values gives what the step between the two levels brings.
        const int xp = StaticDataManager::GetXpRangeForClanLevel(clanLevel).min;
        // The places gained, not the new total: a limit that goes from 20 to 25 gives 5.
        const int members = StaticDataManager::GetClanMaxMembers(xp) - StaticDataManager::GetClanMaxMembers(xp - 1);
        const int chest = StaticDataManager::GetClanChestMaxLevel(xp);
        level->SetText(Format("{0:N0}", clanLevel + 1));
        // A level may bring more members, a better chest, both or neither, so each group is hidden
        // on its own. The text in a hidden group is still set but isn't seen.
        memberGroup->SetActive(members > 0);
        newMembers->SetIdWithArgs("gui", "clan_levelup_members", {members});
        chestGroup->SetActive(chest > StaticDataManager::GetClanChestMaxLevel(xp - 1));
        // Unlike the members, this is the new highest chest level itself and not the gain; it
        // counts from 0, hence the 1.
        chestLevel->SetIdWithArgs("gui", "clan_levelup_chest", {chest + 1});
        clanName->SetPlainText(clan.name);  // uncensored: it is the player's own clan
        clanSymbol->SetBadge(clan);
    }
};
VIEW(PopupClanLevelUp);
FAKE_PRESENTER(PopupClanLevelUp, [](PopupClanLevelUp& view) { view.ShowLevel(1, SampleClan()); })

class ClanLevelUpPresenter : public BlurPresenter<PopupClanLevelUp> {
public:
    ClanLevelUpPresenter(const ScreenContext& context, int clanLevel) : BlurPresenter(context), clanLevel_(clanLevel) {}

private:
    void OnViewOpened() override {
        // Read on opening, so the popup has the clan's name and badge of that moment. If the
        // player has left the clan by then, an empty profile is shown.
        const ClanProfilData* clan = OwnClanProfile(Session());
        view->ShowLevel(clanLevel_, clan ? *clan : ClanProfilData());
    }
    const int clanLevel_;
};

// currentLevel counts from 0 and picks the marked row.
void ShowClanLevels(PopupSlot& slot, const ScreenContext& context, int currentLevel) {
    slot.Show(std::make_shared<ClanLevelInfoPresenter>(context, currentLevel));
}

// clanLevel is the level just reached, counted from 0: 1 announces level 2.
void ShowClanLevelUp(PopupSlot& slot, const ScreenContext& context, int clanLevel) {
    slot.Show(std::make_shared<ClanLevelUpPresenter>(context, clanLevel));
}

}  // namespace Korrund
