// The popups of the clan's chest: the contents of its levels, the start of a new chest, and the result of the last one.

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/clans/levels/ClanChestInfo.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

// --- contents of the levels

class ClanChestInfoWidget : public Component {
public:
    // The texts are filled in by SetData. Levels arrive counted from 0 and are shown counted from
    // 1, so a chest.level of 4 reads "5".
    Ref<Label> level, skull, totalCards, rareCards, epicCards, xp, heroCoinsAmount, goldAmount;
    Ref<LocalizeText> clanLevel;  // shown above the first chest that needs this level
    PARTS(level, skull, totalCards, rareCards, epicCards, xp, heroCoinsAmount, goldAmount, clanLevel)

    void SetData(const ClanChestInfo& chest, bool opensGroup) {
        // Equal bounds give one number, since the first format has no place for max: 10 and 10
        // give "10", while 10 and 14 give "10 - 14".
        const auto range = [](int min, int max) { return Format(min == max ? "{0:N0}" : "{0:N0} - {1:N0}", min, max); };
        // Set for both outcomes, so a row that was shown before doesn't keep the heading of its
        // earlier chest.
        clanLevel->Object().SetActive(opensGroup);
        clanLevel->SetIdWithArgs("gui", "clan_chest_needs_level", {chest.requieredClanLevel + 1});
        level->SetText(Format("{0:N0}", chest.level + 1));
        skull->SetText(Format("{0:N0}", chest.skull));
        totalCards->SetText(range(chest.totalCardsMin, chest.totalCardsMax));
        rareCards->SetText(UIConfiguration::FormatQuantity(chest.rareDrawCount));
        epicCards->SetText(UIConfiguration::FormatQuantity(chest.epicDrawCount));
        xp->SetText(Format("{0:N0}", chest.clanXp));
        heroCoinsAmount->SetText(Format("{0:N0}", chest.heroCoinsCount));
        goldAmount->SetText(range(chest.goldAmountMin, chest.goldAmountMax));
    }
};
PART(ClanChestInfoWidget);

class PopupClanRewardInfo : public AnimatorView {
public:
    Rows<ClanChestInfoWidget> chests;
    Ref<Button> infoBtn;
    Ref<LocalizeText> leagueName;
    Ref<ChestAssetLoader> chest;
    PARTS(chests, infoBtn, leagueName, chest)

    void ShowLeague(EntityId leagueId) {
        // Null when the id has no league component; the name then gets an empty id, and the chests
        // are still asked for with the same leagueId.
        const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
        leagueName->SetId("item", league ? league->sceneAssetId + "_name" : "");
        chest->LoadAsset(ClanChestAssetId);
        // Differs from any level counted from 0, so the first row opens a group.
        int previous = -1;
        chests.Show(ClanChestsIn(leagueId), [&previous](ClanChestInfoWidget& row, const ClanChestInfo& one) {
            // std::exchange stores this chest's level and returns that of the row before. Required
            // levels 0, 0, 1 give true, false, true, so the heading stands above the first and the
            // third row. This works only while ClanChestsIn lists chests of the same required
            // level next to each other.
            row.SetData(one, std::exchange(previous, one.requieredClanLevel) != one.requieredClanLevel);
        });
    }
};
VIEW(PopupClanRewardInfo);
// Fills the view with the league that 2000 medals lead to, so no session or player is needed.
FAKE_PRESENTER(PopupClanRewardInfo,
               [](PopupClanRewardInfo& view) { view.ShowLeague(StaticDataManager::GetLeagueForMedals(2000)); })

class ClanRewardInfoPresenter : public PopupPresenter<PopupClanRewardInfo> {
public:
    explicit ClanRewardInfoPresenter(const ScreenContext& context) : PopupPresenter(context) {}

private:
    void OnViewOpened() override {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        // The player's data may be missing; league id 0 is passed on then, and ShowLeague copes
        // with an id that has no league.
        view->ShowLeague(player ? player->leagueId : 0);
        untilClosed += view->infoBtn->onClick.Connect([] {
            // Read at the click and not on opening, so a value that arrives while the popup is
            // open still counts. With an empty value the button does nothing.
            const auto url = RemoteConfigManager::GetValue<std::string>("help_lootbox");
            if (!url.empty()) System::OpenURL(url);
        });
    }
};

void ShowClanRewardInfo(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<ClanRewardInfoPresenter>(context));
}

// --- start of a new chest

class PopupClanChestNew : public AnimatorView {
public:
    // Counts down to the end of the chest, which ShowChest gets as a point in time and not as a
    // duration.
    Ref<Countdown> countdown;
    Ref<LocalizeText> hint;
    Ref<Button> eventBtn;
    PARTS(countdown, hint, eventBtn)

    void ShowChest(int skullsForShare, Time end) {
        hint->SetIdWithArgs("gui", "popup_clan_chest_new_tip_lock", {skullsForShare});
        countdown->SetEta(end);
    }
};
VIEW(PopupClanChestNew);
// The sample chest ends 400,000 seconds from now, which is 4 days, 15 hours, 6 minutes and 40
// seconds.
FAKE_PRESENTER(PopupClanChestNew,
               [](PopupClanChestNew& view) { view.ShowChest(6, PluginManager::ServerTime().AddSeconds(400'000)); })

class NewClanChestPresenter : public PopupPresenter<PopupClanChestNew> {
public:
    // Takes plain values instead of the clan's record, so the popup doesn't depend on a record
    // that may change or go away while it is open.
    NewClanChestPresenter(const ScreenContext& context, int skullsForShare, Time end)
        : PopupPresenter(context), skullsForShare_(skullsForShare), end_(end) {}
    // Tells how the popup was left: it stays false unless the event button was pressed.
    // ShowNewClanChest reads it in its closing callback.
    bool GoToEvent = false;

private:
    void OnViewOpened() override {
        view->ShowChest(skullsForShare_, end_);
        // The flag must be set before Stop(): stopping can lead straight to the callback that
        // reads it, which would otherwise report false.
        untilClosed += view->eventBtn->onClick.Connect([this] { GoToEvent = true, Stop(); });
    }

    const int skullsForShare_;
    const Time end_;
};

// `closed` learns whether the player wants to go to the event. It is called in either case, so a
// caller can chain its next step to it.
void ShowNewClanChest(PopupSlot& slot, const ScreenContext& context, std::function<void(bool)> closed) {
    // Empty when the player has no member record in the clan, or when the clan has no current
    // chest. Its endTime is the chest's start plus the configured duration.
    const auto supply = context.Session().clanManager()->GetSupplyDropData();
    const ClanProfilData* clan = OwnClanProfile(context.Session());
    // Nothing is shown here, and the caller is answered at once, before this function returns.
    if (!clan || !supply) return closed(false);
    slot.Show(std::make_shared<NewClanChestPresenter>(context, clan->GetSkullsForShare(), supply->endTime),
              [closed = std::move(closed)](NewClanChestPresenter& told) { closed(told.GoToEvent); });
}

// --- result of the last chest

class PopupClanReward : public AnimatorView {
public:
    Ref<Label> skulls, clanXp;
    Ref<LocalizeText> chestLevel;
    Ref<ChestAssetLoader> chest;
    PARTS(skulls, clanXp, chestLevel, chest)

    void ShowReward(const ClanChestReward& reward) {
        skulls->SetText(Format("{0:N0}", reward.skulls));
        // The level counts from 0: a reward.level of 2 is shown as 3.
        chestLevel->SetIdWithArgs("gui", "cardinfo_level", {reward.level + 1});
        clanXp->SetText(Format("{0:N0}", reward.clanXp));
        chest->LoadAsset(reward.chestAssetId);
    }
};
VIEW(PopupClanReward);
FAKE_PRESENTER(PopupClanReward, [](PopupClanReward& view) { view.ShowReward({1240, 2, 300, ClanChestAssetId}); })

class ClanRewardPresenter : public PopupPresenter<PopupClanReward> {
public:
    // Holds its own copy of the reward, because the one in ShowClanReward is gone when that
    // function returns, while the popup lives on.
    ClanRewardPresenter(const ScreenContext& context, ClanChestReward reward)
        : PopupPresenter(context), reward_(std::move(reward)) {}

private:
    void OnViewOpened() override { view->ShowReward(reward_); }
    const ClanChestReward reward_;
};

// Shows the chest that the mail carries. A mail without such a reward opens no popup and calls
// `closed` directly, so a caller that works through several mails goes on to the next.
void ShowClanReward(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed) {
    const std::optional<ClanChestReward> reward = ClanChestReward::Of(mail);
    if (!reward) return closed();
    slot.Show(std::make_shared<ClanRewardPresenter>(context, *reward), std::move(closed));
}

}  // namespace Korrund
