// Posts a request for a duel or a team match in the clan's chat, with an arena and a message.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

// The presenter calls Begin first and SetArenas afterwards; the arenas on offer depend on the type
// that Begin selects.
class PopupFriendlyMatchRequest : public AnimatorView {
public:
    static constexpr unsigned MessageLimit = 128;

    Ref<Button> duelButton, infoButton;
    Ref<SelectorTextWidget> arenaSelector, typeSelector;
    Ref<InputField> message;
    Ref<Label> wordCount;
    PARTS(duelButton, infoButton, arenaSelector, typeSelector, message, wordCount)

    // The initial state: a duel without a message.
    void Begin() {
        message->characterLimit = MessageLimit;
        message->SetText("");
        // Needed here because the listener is connected only at the end of Begin, so clearing the
        // text doesn't update the count. It shows "0/128".
        ShowCount();
        // The order matters: IsDuel takes index 0 for the duel, so index 1 is two against two.
        typeSelector->SetValues(
            {Localisation::GetLocaleEnum(EMatchType::ClanDuel), Localisation::GetLocaleEnum(EMatchType::ClanDuel2vs2)});
        typeSelector->SetIndex(0);
        typing_ = message->onValueChanged.Connect([this](const std::string&) { ShowCount(); });
    }

    void SetArenas(std::vector<std::string> names) {
        arenaSelector->SetValues(std::move(names));
        arenaSelector->SetIndex(arenaSelector->Index());  // shows the new name at the same index
    }

private:
    void ShowCount() { wordCount->SetText(Format("{0}/{1}", message->Length(), MessageLimit)); }

    Subscription typing_;
};
VIEW(PopupFriendlyMatchRequest);

FAKE_PRESENTER(PopupFriendlyMatchRequest, [](PopupFriendlyMatchRequest& view) {
    view.Begin();
    view.SetArenas({Localisation::GetLocaleText("gui", "moonpool_name")});
})

class FriendlyMatchRequestPresenter : public PopupPresenter<PopupFriendlyMatchRequest> {
public:
    explicit FriendlyMatchRequestPresenter(const ScreenContext& context) : PopupPresenter(context) {
        // Duels are offered on maps, team matches as events. An entry whose entity lacks the
        // component is left out, so both lists hold only what has a name to show.
        const GMatchServerSetup& setup = *StaticDataManager::GetSrvSetup();
        for (const MapObj& entry : setup.duel1v1Maps)
            if (const auto* map = StaticDataManager::GetEntityComponent<GMatchMap>(entry.Map))
                maps_.Add(entry.Map, map->sceneAssetId);
        for (const EventObj& entry : setup.duel2v2Events)
            if (const auto* event = StaticDataManager::GetEntityComponent<GEvent>(entry.Event))
                duoEvents_.Add(entry.Event, event->assetId);
    }

private:
    // ids[i] and names[i] belong to the same arena. Fill them through Add alone, as OnRequest uses
    // the index of the shown name to find the id.
    struct Arenas {
        std::vector<EntityId> ids;
        std::vector<std::string> names;

        void Add(EntityId id, const std::string& assetId) {
            ids.push_back(id);
            // An asset id "moonpool" gives the key "moonpool_name".
            names.push_back(Localisation::GetLocaleText("gui", assetId + "_name"));
        }
    };

    bool IsDuel() const { return view->typeSelector->Index() == 0; }
    // Reads the selector on each call, so the result follows the chosen type. Names and ids must
    // come from the same type, or the index would point to another arena.
    const Arenas& Offered() const { return IsDuel() ? maps_ : duoEvents_; }

    void OnViewOpened() override {
        view->Begin();
        view->SetArenas(Offered().names);
        // SetArenas keeps the index the selector had, so a newly opened popup has to go back to
        // the first arena itself.
        view->arenaSelector->SetIndex(0);
        view->typeSelector->onChange = WhileAlive([this](int) { view->SetArenas(Offered().names); });
        untilClosed += view->duelButton->onClick.Connect([this] { OnRequest(); });
        untilClosed += view->infoButton->onClick.Connect([this] { ShowTooltip(); });
    }

    void OnRequest() {
        // The cast makes a negative index huge, so the one comparison below catches it along with
        // an index past the end. With an empty list, 0 >= 0 returns as well. The index can be too
        // large after a change to a type with fewer arenas.
        const auto index = static_cast<std::size_t>(view->arenaSelector->Index());
        if (index >= Offered().ids.size()) return;
        // Must match Offered: the ids of maps_ are maps and those of duoEvents_ are events. Both
        // methods have the same signature, so the compiler wouldn't notice an exchange.
        const auto request = IsDuel() ? &IClanManager::RequestClanDuelMap : &IClanManager::RequestClanTeamMatchEvent;
        // An empty error closes the popup. After a refusal it stays open with the message and the
        // arena, so the player can try again. If it closes before the answer, the request itself
        // goes on, since the clan manager holds it.
        untilClosed += (Session().clanManager()->*request)(
            view->message->Text(), Offered().ids[index],
            [this](const std::string& error) { error.empty() ? Stop() : FloatingAlert::ShowRefusal(error); });
    }

    void ShowTooltip() {
        ShowDuelInfo(tooltip_, Context(), Utilities::GetScreenPosition(view->infoButton->Object()), {0, 20});
    }

    Arenas maps_, duoEvents_;
    PopupSlot tooltip_{*this};
};

// The caller supplies the slot and the position, so the tooltip isn't bound to this popup and
// lives in the slot of whoever shows it.
void ShowDuelInfo(PopupSlot& slot, const ScreenContext& context, Vec2 position, Vec2 offset) {
    const TooltipData tooltip{.locTable = "gui",
                              .locId = "lobby_duelinfobutton",
                              .position = position,
                              .offset = offset,
                              .orientation = TooltipOrientation::top};
    slot.Show(std::make_shared<TooltipPresenter>(context.Views(), tooltip));
}

void ShowFriendlyMatchRequest(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<FriendlyMatchRequestPresenter>(context));
}

}  // namespace Korrund
