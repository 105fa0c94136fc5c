// Sharing the player's invitation link, and accepting the links of others.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/community/friends/Invitations.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/ui/Refusal.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// One loading popup covers two waits, first for the link and then for the share sheet, and changes
// its message between them.
class InviteFriendPresenter : public ScreenPresenter<PopupLoading> {
public:
    explicit InviteFriendPresenter(const ScreenContext& context) : ScreenPresenter(context) {}

private:
    void OnViewOpened() override {
        view->SetMessage(Localisation::GetLocaleText("gui", "community_generatelink"));
        Session().playerManager()->GetInviteLink(WhileAlive([this](const std::string& link) { OnLink(link); }));
    }

    void OnLink(const std::string& link) {
        // The link can arrive after the popup has stopped presenting; then no share sheet may open
        // and nothing is logged.
        if (!IsPresenting()) return;
        // An empty link leaves nothing to share: the popup closes without a message and without
        // the analytics event.
        if (link.empty()) return Stop();
        view->SetMessage(Localisation::GetLocaleText("gui", "community_sharelink"));
        AnalyticsManager::LogEvent("friend_invite");
        // Stopping is left to the callback, so the popup stays behind the share sheet until the
        // system reports back.
        System::SendMessage(
            link, Localisation::GetLocaleText("gui", "invite_subject"),
            Format(Localisation::GetLocaleText("gui", "invite_body"), Session().playerManager()->GetPlayerName()),
            WhileAlive([this] { Stop(); }));
    }
};

class AcceptFriendsPresenter : public ScreenPresenter<PopupLoading> {
public:
    explicit AcceptFriendsPresenter(const ScreenContext& context) : ScreenPresenter(context) {}

private:
    void OnViewOpened() override {
        view->SetMessage(Localisation::GetLocaleText("gui", "loading_friends"));
        IPlayerManager& player = *Session().playerManager();
        // With nothing pending no request is sent, and the popup stops without telling the player
        // anything.
        if (!player.HasPendingFriendInvites()) return Stop();
        player.AcceptAllFriendPendingInvites(WhileAlive([this](const std::string& error) { OnAnswered(error); }));
    }

    void OnAnswered(const std::string& error) {
        if (!IsPresenting()) return;
        // An empty error means success; otherwise the error is turned into a refusal text. Both
        // outcomes go through the same message popup.
        const std::string text =
            error.empty() ? Localisation::GetLocaleText("gui", "friend_added") : RefusalText(error);
        // The loading popup stops when the message is closed, not when the answer arrives, because
        // message_ is a slot of this presenter.
        message_.Show(std::make_shared<MessagePresenter>(Views(), text), [this] { Stop(); });
    }

    PopupSlot message_{*this};
};

}  // namespace

void ShowInviteFriend(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<InviteFriendPresenter>(context));
}

void ShowAcceptFriends(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    slot.Show(std::make_shared<AcceptFriendsPresenter>(context), std::move(closed));
}

}  // namespace Korrund
