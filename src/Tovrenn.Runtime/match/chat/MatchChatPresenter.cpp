/*
 * Links the chat window to the running match. A click in the window arrives as a signal, passes
 * the checks for muting and sending rate, and goes to MatchManager, whose own signal leads to
 * ShowMessage() for the speech bubble. Setup() makes the connections that last as long as the
 * presenter, while OnViewOpened() adds those that end when the view closes. The flag isStacked_
 * records whether the presenter is on the view stack, so each addition is matched by one removal.
 */
#include "Tovrenn.Runtime/match/chat/MatchChatPresenter.h"

#include <algorithm>
#include <cmath>

#include "Engine/Camera.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Text.h"

namespace Korrund {
namespace {

// The position in this list selects the emote in a hero's set below, so both must keep the same
// order and length.
constexpr std::string_view plainEmotes[] = {"smile", "shock", "taunt", "cheer"};
constexpr struct {
    std::string_view hero, emotes[4];
} emotesOfHeroes[] = {  // the first entry is also used for heroes that aren't listed
    {"commando", {"commando_smile", "commando_angry", "commando_taunt", "commando_great"}},
    {"johnbow", {"johnbow_hello", "johnbow_shocked", "johnbow_taunt", "johnbow_head"}},
    {"viktor", {"viktor_hello", "viktor_scared", "viktor_taunt", "viktor_planning"}},
    {"volt", {"volt_hello", "volt_angry", "volt_taunt", "volt_goodgame"}},
    {"vevoriro", {"vevoriro_hello", "vevoriro_taunt", "vevoriro_pacifier", "vevoriro_laugh"}},
    {"ghost", {"ghost_kiss", "ghost_angry", "ghost_goodgame", "ghost_taunt"}}};

// Where the player's hero starts. Partners stand side by side, so theirs is moved towards the river: a message would
// cover the other hero.
Vec2 HomeOnScreen(const MatchGame& match, const MatchPlayer& player) {
    // A team of more than one player counts as having a partner, which changes both the spawn
    // point that is looked up and the shift below.
    const bool hasPartner = match.GetTeam(player.data.teamId).size() > 1;
    const auto* home = MatchSceneSpawnDesc::Find(HomeOfHero(match.IsTeamB(&player), player.data.teamSlot, hasPartner));
    const Corvane::Camera* camera = Corvane::Camera::Main();
    // Without a spawn point or a main camera, the result is the screen's origin.
    if (!home || !camera) return {};
    Vec3 place = home->Object().Place().Position();
    // Takes the sign of z, so both sides move towards z = 0: 8 becomes 4.8 and -8 becomes -4.8.
    if (hasPartner) place.z -= std::copysign(3.2f, place.z);
    const Vec3 point = camera->WorldToScreenPoint(place);
    return {point.x, point.y};
}

}  // namespace

MatchChatPresenter::MatchChatPresenter(const ScreenContext& context) : ScreenPresenter(context) {
    shouldStack = false;
}

std::string MatchChatPresenter::GetMappedEmote(std::string_view heroAssetId, const std::string& emote) {
    const auto plain = std::ranges::find(plainEmotes, emote);
    // Anything but a plain emote is returned unchanged, so an id that already belongs to a hero
    // passes through.
    if (plain == std::end(plainEmotes)) return emote;
    const auto* set =
        std::ranges::find_if(emotesOfHeroes, [&](const auto& one) { return SameIgnoringCase(one.hero, heroAssetId); });
    // The offset in plainEmotes is the index in the set. For "cheer" it is 3, which gives
    // "volt_goodgame" for volt and "commando_great" for a hero that isn't listed.
    return std::string((set == std::end(emotesOfHeroes) ? emotesOfHeroes : set)->emotes[plain - plainEmotes]);
}

void MatchChatPresenter::Setup() {
    untilDisposed += view->onMessage.Connect([this](const std::string& message) { OnMessage(message); });
    untilDisposed += view->onVisible.Connect([this](bool visible) { OnVisible(visible); });
    untilDisposed += view->onEmote.Connect([this](int index) {
        // SetEmotes() gives emotes_ one entry per button, so each button's index is in range.
        // Empty entries belong to hidden buttons and send nothing.
        if (const std::string& emote = emotes_.at(static_cast<std::size_t>(index)); !emote.empty())
            OnMessage(EmoteMark + emote);
    });
    untilDisposed += view->onMute.Connect([this](bool muted) { OnMute(muted); });
    untilDisposed += MatchManager::onMessage().Connect(
        [this](MatchPlayer& player, const std::string& message) { ShowMessage(player, message); });
    view->SetIsMute(IsMuted());
    const MatchGame* match = MatchGame::Instance();
    // The button is for players who take part: it is hidden in replays and when the match has no
    // human player.
    view->SetShowChatButton(!MatchManager::IsReplaying() && match && match->HumanPlayer());
    SetEmotes();
}

void MatchChatPresenter::SetEmotes() {
    for (const EntityId id : Session().playerManager()->GetEmoteDeck()) {
        // An unset id or one without an item still adds an empty entry, so the later emotes keep
        // their positions.
        const GItem* item = IsSet(id) ? StaticDataManager::GetEntityComponent<GItem>(id) : nullptr;
        emotes_.push_back(item ? item->assetId : "");
    }
    // Fits the list to the buttons: surplus emotes are dropped, and missing ones become empty,
    // which hides their buttons.
    emotes_.resize(view->emotesBtn.size());
    for (std::size_t i = 0; i < emotes_.size(); i++) view->SetEmote(emotes_[i], static_cast<int>(i));
}

void MatchChatPresenter::OnViewOpened() {
    view->HideChat();
    untilClosed += MatchManager::onStateChanged().Connect([this](EMatchState state) {
        if (state != EMatchState::Result) return;
        view->HideChat();  // the panel would cover the result's buttons
        // Hiding the panel sends no onVisible, so the presenter has to be taken off the stack
        // here.
        OnVisible(false);
        view->LowerButton();
    });
    untilClosed += Views().ListenViewChanges([this](const Ref<IView>& active) {
        // Stays above whichever view becomes active. Its own activation is skipped, or the order
        // would rise by 10 each time.
        if (active && active != view.Get()) view->SetSortingOrder(active->SortingOrder() + 10);
    });
}

void MatchChatPresenter::OnViewClosed() {
    if (view) view->HideChat();
    // The flag is cleared before the removal, and nothing is removed if the panel was closed
    // already.
    if (std::exchange(isStacked_, false)) Views().RemoveFromStack(*this);
}

void MatchChatPresenter::OnVisible(bool visible) {
    // The stored flag is replaced and compared in one step, so a repeated signal with the same
    // value changes nothing. While not presenting, the flag keeps its value.
    if (!IsPresenting() || std::exchange(isStacked_, visible) == visible) return;
    visible ? Views().AddToStack(view, *this) : Views().RemoveFromStack(*this);
}

bool MatchChatPresenter::IsMuted() const {
    return Session().prefsManager()->ChatMuted();
}

void MatchChatPresenter::OnMute(bool muted) {
    if (!IsPresenting()) return;
    Session().prefsManager()->SetChatMuted(muted);
    view->SetIsMute(muted);
}

void MatchChatPresenter::OnMessage(const std::string& message) {
    if (!IsPresenting() || IsMuted()) return;
    const double now = Clock::RealTime();
    if (!rate_.Allows(now)) return FloatingAlert::ShowAlert("...");
    const MatchGame* match = MatchGame::Instance();
    // If the message wasn't sent, it is shown directly as the human player's. Otherwise nothing is
    // shown here, and the bubble is left to the signal connected in Setup().
    if (!MatchManager::RecordAndSendMessage(message) && match && match->HumanPlayer())
        ShowMessage(*match->HumanPlayer(), message);
    // Reached in both cases, so messages that are only shown locally count towards the rate too.
    rate_.Sent(now);
}

// Messages come from other devices: only known emotes and preset messages are shown.
void MatchChatPresenter::ShowMessage(MatchPlayer& player, const std::string& message) {
    const MatchGame* match = MatchGame::Instance();
    if (!IsPresenting() || IsMuted() || !match) return;
    const bool isOwnSide = match->IsTeamB(&player);
    const Vec2 home = HomeOnScreen(*match, player);
    if (std::ranges::count(PresetMessages, message)) return view->ShowMessage(isOwnSide, message, home);
    if (!message.starts_with(EmoteMark)) return;
    // Drops the mark, which is one character long.
    std::string emote = message.substr(1);
    // Only bots' emotes are translated. Without a hero the asset id is empty, and the first set of
    // the table is used.
    if (player.IsAI()) emote = GetMappedEmote(player.Titan() ? player.Titan()->data.assetId : "", emote);
    if (Pictures::Has("emote/" + emote)) view->ShowEmote(isOwnSide, emote, home);
}

}  // namespace Korrund
