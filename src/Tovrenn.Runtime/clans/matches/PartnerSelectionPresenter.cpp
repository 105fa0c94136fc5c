// Chooses the partner for an event of two against two: a clan mate or anybody.

#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/OwnClan.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"
#include "Tovrenn.Runtime/ui/clans/SampleClan.h"

namespace Korrund {

// Draws what it is given; whether the player counts as having a clan is decided by the presenter's
// ShowClan.
class PopupPartnerSelection : public AnimatorView {
public:
    Ref<Button> clanBtn, randomBtn;
    Ref<StateSelector> clanState;
    Ref<ClanSymbol> clanLogo;
    Ref<Label> clanNameLabel, onlineCount;
    Ref<SceneObject> onlineGo;
    PARTS(clanBtn, randomBtn, clanState, clanLogo, clanNameLabel, onlineCount, onlineGo)

    void SetClan(const ClanProfilData* clan, int matesOnline) {  // null when the player has no clan
        clanState->SetState(clan ? "clan" : "noclan");
        // The mark and the count are set before the return for a missing clan, so they are right
        // in that state too. With 0 mates online the mark is hidden.
        onlineGo->SetActive(matesOnline > 0);
        onlineCount->SetText(std::to_string(matesOnline));
        if (!clan) return;
        clanNameLabel->SetPlainText(clan->Name());
        clanLogo->SetBadge(*clan);
    }
};
VIEW(PopupPartnerSelection);

FAKE_PRESENTER(PopupPartnerSelection, [](PopupPartnerSelection& view) {
    const ClanProfilData clan = SampleClan();
    view.SetClan(&clan, 4);
})

class PartnerSelectionPresenter : public PopupPresenter<PopupPartnerSelection> {
public:
    explicit PartnerSelectionPresenter(const ScreenContext& context) : PopupPresenter(context) {}

    // Empty until a button is pressed, and still empty when the popup is closed in another way.
    // ShowPartnerSelection reads it after the closing.
    std::optional<bool> withClan;

private:
    void OnViewOpened() override {
        ShowClan();
        // The choice is stored before Stop, because the closing leads to the handler that reads
        // it.
        untilClosed += view->clanBtn->onClick.Connect([this] { withClan = true, Stop(); });
        untilClosed += view->randomBtn->onClick.Connect([this] { withClan = false, Stop(); });
    }

    void ShowClan() {
        const ClanData* clan = OwnClan(Session());
        const ClanMemberData* player = clan ? clan->GetMemberData(Session().playerDoc().dbid) : nullptr;
        // An applicant is in the list of members but not Valid, so he sees the popup as a player
        // without a clan.
        if (!player || player->State() != EClanMemberState::Valid) return view->SetClan(nullptr, 0);
        // The player is left out by address, so `player` must point into this same list. With the
        // player, two valid mates online, one applicant online and one mate offline, the count is
        // 2.
        const auto online = std::ranges::count_if(clan->members, [&](const ClanMemberData& member) {
            return &member != player && member.online && member.State() == EClanMemberState::Valid;
        });
        view->SetClan(&*clan->clan, static_cast<int>(online));
    }
};

void ShowPartnerSelection(PopupSlot& slot, const ScreenContext& context, std::function<void()> onClanMatch,
                          std::function<void()> onRandomMatch) {
    slot.Show(std::make_shared<PartnerSelectionPresenter>(context), [=](PartnerSelectionPresenter& asked) {
        // No choice means that neither callback runs. A callback that was passed empty is skipped
        // below.
        if (!asked.withClan) return;
        if (const auto& goOn = *asked.withClan ? onClanMatch : onRandomMatch) goOn();
    });
}

}  // namespace Korrund
