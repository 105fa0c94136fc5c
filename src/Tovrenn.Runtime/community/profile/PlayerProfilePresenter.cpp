/*
 * Requests a player's profile, shows it in a popup and opens the further popups that can be
 * reached from it. OnRequestPlayerProfil is the entry for the first player and for those chosen
 * later: it sets playerId_, shows the loading state and asks either the player manager (own
 * profile) or the community service (others). Both answers end in SetProfil, which parses the text
 * into profilData_ and fills the view, or in Fail, which shows an alert and closes the popup.
 * Handlers read playerId_ and profilData_ at the time of the tap, so they follow a change of
 * player.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/clans/Screens.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/community/Screens.h"
#include "Tovrenn.Runtime/community/battlelog/BattlelogPresenter.h"
#include "Tovrenn.Runtime/community/profile/PopupPlayerProfil.h"
#include "Tovrenn.Runtime/core/CommunityService.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.Runtime/web3/inventory/Screens.h"
#include "base/DebugLogger.h"
#include "base/Json.h"

namespace Korrund {
namespace {

// Used for a failed request, for an empty answer and for a profile that can't be read.
constexpr auto NoConnection = "FAILED_TO_CONNECT";

// Shows a player, and then any other player chosen from his clan or battle log.
class PlayerProfilePresenter : public PopupPresenter<PopupPlayerProfil> {
public:
    PlayerProfilePresenter(const ScreenContext& context, std::string playerId, ProfileFrom from,
                           const std::function<void()>& toMineBots)
        : PopupPresenter(context), from_(from), playerId_(std::move(playerId)) {
        wallet_.onAvatarChanged = [this] { ShowOwnAvatar(); };
        // The callback is set just when the caller gave a way to the shop. The popup stops first,
        // so that the shop doesn't open beneath it.
        if (toMineBots)
            wallet_.onMineBotShop = [this, toMineBots] {
                Stop();
                toMineBots();
            };
    }

private:
    void OnViewOpened() override {
        untilClosed += view->shareBtn->onClick.Connect([this] { Share(); });
        untilClosed += view->editBtn->onClick.Connect([this] { Edit(); });
        untilClosed += view->xpBtn->onClick.Connect([this] { ExplainXp(); });
        untilClosed += view->battlelogBtn->onClick.Connect(
            [this] { popup_.Show(std::make_shared<BattlelogPresenter>(Context(), ShowInstead())); });
        untilClosed += view->spectateBtn->onClick.Connect([this] {
            Players().SpectatePlayer(playerId_);
            Stop();
        });
        untilClosed += view->copyDeckButton->onClick.Connect([this] {
            OfferDeckCopy(tooltip_, Context(), CardIdsOf(profilData_.player.cards),
                          Utilities::GetScreenPosition(view->copyDeckButton->Object()));
        });
        // The favourite is known by id alone, so it is shown with mastery 0, while a hero from the
        // row below brings his own mastery level.
        untilClosed +=
            view->favoriteHeroBtn->onClick.Connect([this] { ShowHero(FavoriteOf(profilData_.stats.heroes), 0); });
        untilClosed += view->onHeroInfo.Connect([this](const PublicCard& hero) { ShowHero(hero.entity, hero.level); });
        view->deck->onCardInfo = [this](std::size_t index) { ShowCardInfo(index); };
        view->clanWidget->onClick = [this] { OnClan(); };
        OnRequestPlayerProfil(playerId_);
    }

    void OnViewClosed() override {
        // Dropping the subscription keeps a late answer from filling a view that is closed.
        request_ = {};
        wallet_.Hide();
    }

    IPlayerManager& Players() const { return *Session().playerManager(); }

    // Also null while the player's own data isn't there, so callers must check it even on what
    // they take for the own profile.
    const MetaPlayerData* OwnData() const {  // null while another player is shown
        const MetaPlayerData* own = Players().GetPlayerData();
        return own && own->playerId == playerId_ ? own : nullptr;
    }

    // Only the response to the newest request is used.
    void OnRequestPlayerProfil(std::string playerId) {
        // The id has to be set before OwnData() is called below, as that compares against it to
        // choose the source.
        playerId_ = std::move(playerId);
        view->ShowLoading();
        wallet_.Hide();
        if (OwnData()) {
            // GetPlayerProfil returns nothing that could be cancelled, so its callback fires a
            // shared signal instead. When request_ is replaced or cleared, the handler is
            // disconnected, and a late answer reaches a signal nobody listens to.
            const auto answered = std::make_shared<Signal<const std::string&>>();
            request_ = answered->Connect([this](const std::string& text) { SetProfil(text); });
            return Players().GetPlayerProfil([answered](const std::string& text) { (*answered)(text); });
        }
        try {
            request_ =
                AskCommunityService("/profile/getplayer?id=" + EscapeQueryValue(playerId_), [this](const auto& text) {
                    // An answer that is present but empty means the player doesn't exist. A
                    // missing answer becomes an empty string, which SetProfil reports as a failed
                    // connection.
                    text && text->empty() ? Fail("PlayerNotFound") : SetProfil(text.value_or(""));
                });
        } catch (const Error& error) {
            LOG_ERROR(std::string("A player's profile can't be requested: ") + error.what());
            Fail(NoConnection);
        }
    }

    std::function<void(const std::string&)> ShowInstead() {
        // The clan or battle log popup may still call this when the profile is no longer
        // presenting; the choice is then ignored.
        return [this](const std::string& playerId) {
            if (IsPresenting()) OnRequestPlayerProfil(playerId);
        };
    }

    bool IsFromLobby() const { return from_ == ProfileFrom::Lobby || from_ == ProfileFrom::NewItem; }

    void Fail(const std::string& error) {
        FloatingAlert::ShowRefusal(error);
        Stop();
    }

    void SetProfil(const std::string& text) {
        if (text.empty()) return Fail(NoConnection);
        const MetaPlayerData* own = OwnData();
        try {
            profilData_ = FromJson<PlayerProfilData>(text);
            // Ownership is decided here by comparing ids, not taken from the answer. It must be
            // set before ShowProfile, which shows the XP button by it.
            profilData_.player.isPlayer = own != nullptr;
            view->ShowProfile(playerId_, profilData_,
                              {.edit = own != nullptr,
                               .battleLog = own && IsFromLobby(),
                               .spectate = !own && RemoteConfigManager::GetValue<bool>("feature_spectate_player")});
        } catch (const Error& error) {
            // This covers errors from filling the view as well as from parsing; the details go to
            // the log and the player sees a connection error.
            DebugLogger::LogException(Error(std::string("A profile can't be read: ") + error.what()));
            return Fail(NoConnection);
        }
        if (!own) return;
        // ShowProfile has just written the name without a warning, so this call has to follow it.
        view->SetPlayerName(profilData_.player.name, own->isViolent);
        // A nextLevelXp of 0 means there is no further level, and the bar gets no limit.
        view->SetXp(static_cast<int>(own->xp), static_cast<int>(own->prevLevelXp),
                    own->nextLevelXp ? static_cast<int>(own->nextLevelXp) : LimitedCollector::Unlimited);
        // The wallet appears on the own profile alone, opened from the lobby or for a new item,
        // and needs a web3 manager.
        if (!IsFromLobby() || !Session().web3Manager()) return;
        wallet_.Show(*view->playerInventoryGroup);
        // Scrolling comes after wallet_.Show, since the wallet's content changes the height of the
        // sheet.
        if (from_ == ProfileFrom::NewItem) view->ScrollToWallet();
    }

    void ShowOwnAvatar() {
        if (const MetaPlayerData* own = OwnData()) view->avatar->SetID(own->Avatar());
    }

    // A hero's level is the player's level.
    void ShowCardInfo(std::size_t index) {
        // at() throws for an index outside the deck instead of reading past its end.
        const PublicCard& card = profilData_.player.cards.at(index);
        ShowCardAtLevel(popup_, Context(), card.entity, index == 0 ? profilData_.player.level : card.level, 0,
                        card.skin);
    }

    void ShowHero(EntityId heroId, int masteryLevel) {
        ShowCardAtLevel(popup_, Context(), heroId, profilData_.player.level, masteryLevel);
    }

    void OnClan() {
        const std::string& clanId = profilData_.player.clan->id;
        if (clanId.empty()) return;
        // The clan's profile is where this popup was opened from, so closing leads back to it
        // instead of stacking a second one.
        if (from_ == ProfileFrom::ClanProfile) return Stop();
        // A member chosen there is loaded into this same popup through ShowInstead.
        ShowClanProfile(popup_, Context(), clanId, {}, ShowInstead());
    }

    void Share() {
        System::SendMessage(LINK_URL() + "/player?deep_link_value=player&id=" + EscapeQueryValue(playerId_),
                            Localisation::GetLocaleText("gui", "share_playerprofil_subject"),
                            Localisation::GetLocaleText("gui", "share_playerprofil_description"), {});
    }

    void Edit() {
        ShowProfileEdit(popup_, Context(), [this](const std::optional<EditedProfile>& edited) {
            const MetaPlayerData* own = OwnData();
            if (!own) return;
            // The name is refreshed even when the editor returns no result; avatar and flag change
            // just with one.
            view->SetPlayerName(Players().GetPlayerName(), own->isViolent);
            if (!edited) return;
            ShowOwnAvatar();
            view->flag->SetCountry(std::string(EnumName(edited->country)));
        });
    }

    void ExplainXp() {
        const MetaPlayerData* own = OwnData();
        if (!own) return;
        TooltipData tip{.locTable = "gui",
                        .locId = "Max",
                        .position = Utilities::GetScreenPosition(view->xpBtn->Object()) + Vec2{10, 0},
                        .offset = {0, -50}};
        // Progress is counted within the level: with bounds 1000 and 1500, 1200 XP shows 200/500.
        // Without a higher bound the text stays "Max".
        if (own->prevLevelXp < own->nextLevelXp) {
            tip.locId = "{0}/{1}";
            tip.locArgs = {own->xp - own->prevLevelXp, own->nextLevelXp - own->prevLevelXp};
        }
        tooltip_.Show(std::make_shared<TooltipPresenter>(Views(), std::move(tip)));
    }

    const ProfileFrom from_;
    std::string playerId_;
    PlayerProfilData profilData_;
    Subscription request_;
    // The tooltip and the offer to copy a deck use tooltip_, apart from the larger popups in
    // popup_.
    PopupSlot popup_{*this}, tooltip_{*this};
    ProfileWallet wallet_{*this, Context()};
};

}  // namespace

void ShowPlayerProfile(PopupSlot& slot, const ScreenContext& context, std::string playerId, ProfileFrom from,
                       std::function<void()> closed, std::function<void()> toMineBots) {
    // Without an id no popup is made, but `closed` still runs, at once, so a caller waiting for it
    // can go on.
    if (playerId.empty()) return closed ? closed() : void();
    slot.Show(std::make_shared<PlayerProfilePresenter>(context, std::move(playerId), from, toMineBots),
              std::move(closed));
}

}  // namespace Korrund
