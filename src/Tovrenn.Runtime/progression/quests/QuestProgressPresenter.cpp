/*
 * Turns changes in the player's document into banners that appear one at a time. Observers put
 * changed quests and tournaments into one queue and friends' duel requests into another, and a
 * single routine empties both while the presenter is open. For each quest or tournament it
 * compares the progress with the value last shown, which is kept in the preferences, lets the view
 * play the banner, and then saves the new value. The view's routines end with the banner's
 * animation, and this is what keeps two banners from overlapping.
 */
#include "Tovrenn.Runtime/progression/quests/QuestProgressPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Reply.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/EventDescription.h"
#include "Tovrenn.Contract/LeaderboardData.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/RankingRules.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"
#include "base/Text.h"

namespace Korrund {

// --- banners

PART(QuestProgressNotification);
VIEW(QuestProgressView);

void QuestProgressNotification::SetQuestData(const QuestNotification& notification) {
    // Collect adds this amount later, when the animator sends its message. From 2 to 3 of 5, the
    // bar starts at 2 and collects 1.
    progressQuantity_ = notification.to - notification.from;
    collector->SetLimit(notification.max);
    collector->ShowValue(notification.from);
    collector->Refresh();
    // A tournament's points have no limit that a bar could show: their number stands below the text.
    const bool hasLimit = notification.max != LimitedCollector::Unlimited;
    collector->Object().Get<Panel>()->SetEnabled(hasLimit);
    collector->filler->Object().SetActive(hasLimit);
    collector->amountTxt->SetAlign(hasLimit ? TextAlign::Center : TextAlign::Start);
    collector->onFull = [this] { Object().Get<Animator>()->SetTrigger(GenerateNameHash("complete")); };
    std::string text = Format(Localisation::GetLocaleText("quests", notification.locId), notification.max);
    if (!notification.tournament.empty())
        text = Localisation::GetLocaleText("enum", notification.tournament) + "\n" + text;
    description->SetText(std::move(text));
    questIcon->SetSprite(notification.icon);
    questIcon->Object().SetActive(notification.icon != nullptr);
    // Hides the label's parent, so that whatever stands beside the number disappears with it.
    tokenAmount->Object().Parent()->SetActive(notification.tokens > 0);
    tokenAmount->SetText(Format("{0:N0}", notification.tokens));
}

Routine QuestProgressView::NotifyQuestProgress(QuestNotification notification) {
    progressBanner->SetQuestData(notification);
    co_await Pass(&progressBanner->Object());
}

Routine QuestProgressView::NotifyMatchRequest(std::string playerName) {
    // The name is free text, so it is escaped; otherwise markup characters in it would be read as
    // formatting.
    duelText->SetIdWithArgs("gui", "community_match_invite", {EscapeMarkup(playerName)});
    co_await Pass(duelBanner.Get());
}

// Anchors of 0 and 1 in x span the whole width, while y is 1 for the top edge and 0 for the
// bottom. At the bottom, the banners are raised by 254 and scaled to 0.8. A banner that is already
// showing moves at once but keeps its animation, because Pass reads the flag only at its start.
void QuestProgressView::SetAtFoot(bool atFoot) {
    constexpr float lift = 254, scale = 0.8f;
    isAtFoot_ = atFoot;
    const float edge = atFoot ? 0 : 1;
    banners->Place().SetAnchors({0, edge}, {1, edge});
    banners->Place().SetAnchoredPosition({0, atFoot ? lift : 0});
    banners->Place().SetLocalScale(atFoot ? Vec3{scale, scale, 1} : Vec3{1, 1, 1});
}

// Shows the banner for exactly one run of its animation, so the animation must not loop back below
// 1.
Routine QuestProgressView::Pass(SceneObject* banner) {
    banner->SetActive(true);
    if (isAtFoot_) banner->Get<Animator>()->Play(GenerateNameHash("Rising"));
    // Waits a frame before the first check, because the animator may still report the finished
    // state of the previous banner, which would end this one immediately.
    do co_await NextFrame();
    while (banner->Get<Animator>()->State().normalizedTime < 1);
    banner->SetActive(false);
}

FAKE_PRESENTER(QuestProgressView, [](QuestProgressView& view) {
    view.StartRoutine(view.NotifyQuestProgress({Pictures::Find("art/trophy-cup"), "quest_play_desc", 2, 3, 5, 10}));
})

// --- collecting the notifications

QuestProgressPresenter::QuestProgressPresenter(const ScreenContext& context, std::function<bool()> seesFriends)
    : ObserverPresenter(context), seesFriends_(std::move(seesFriends)) {
    shouldStack = false;
    for (const auto& loading : model_.Load()) AddDependantOperation(loading);
}

void QuestProgressPresenter::Setup() {
    // Only modifications count, so a quest that is added to or removed from a list causes no
    // banner.
    for (const char* quests : {"/game/player/quests/*/conditional/**", "/game/player/quests/*/linear/quests/**"})
        Observe(quests, &QuestProgressPresenter::OnQuestChanged, EModificationType::Modified);
    Observe("/game/player/tournaments/**", &QuestProgressPresenter::OnTournamentChanged);
    Observe("/game/player/friends*", &QuestProgressPresenter::OnFriendsChanged);
    // Announces requests that were already waiting before the observer was set.
    OnFriendsChanged();
}

void QuestProgressPresenter::OnQuestChanged(const QuestData& quest) {
    if (!IsSpecialQuestList(Session().questManager()->GetQuestListIDForQuest(quest.guid))) Enqueue(quest);
}

// Packs the tournament into a QuestData so that both kinds share one queue. The type serves as the
// guid, under which the shown points are saved, and the entity lets ShowProgress find the
// tournament's rules.
void QuestProgressPresenter::OnTournamentChanged(const TournamentData& tournament) {
    Enqueue({tournament.type, tournament.entity, tournament.points, {}});
}

// A newer state replaces the waiting one but keeps its place in the queue. If progress goes to 2
// and then to 3 while another banner is showing, one banner counts up to 3. No step is lost,
// because the start comes from the saved progress.
void QuestProgressPresenter::Enqueue(const QuestData& entry) {
    const auto waiting = std::ranges::find(notifications_, entry.guid, &QuestData::guid);
    if (waiting == notifications_.end())
        notifications_.push_back(entry);
    else
        *waiting = entry;
}

// The list of friends changes often, but each request is announced only once.
void QuestProgressPresenter::OnFriendsChanged() {
    for (const FriendData& other : Session().playerManager()->GetFriends()) {
        // The exchange stores the new token and returns the old one. A friend seen for the first
        // time has an empty old token, so a friend without a request isn't taken for new.
        const bool isNew = std::exchange(requests_[other.id], other.recmatchtoken) != other.recmatchtoken;
        if (!isNew) continue;
        // A changed token removes the waiting announcement. A withdrawn request, with an empty
        // token, therefore never shows, and a replaced one shows once, at the end of the queue.
        std::erase(matchNotifications_, other.id);
        if (!other.recmatchtoken.empty()) matchNotifications_.push_back(other.id);
    }
}

// --- showing them one by one

void QuestProgressPresenter::OnViewOpened() {
    view->progressBanner->Object().SetActive(false);  // the last presenter may have been closed while showing a banner
    view->duelBanner->SetActive(false);
    // GiveWayToResult may have left the banners at the bottom under an earlier presenter.
    view->SetAtFoot(false);
    // Keeps the banner above views that open later, such as the result of a match.
    const auto raise = [this](const auto&...) { view->SetSortingOrder(Views().GetMaximalSortingOrder() + 10); };
    untilClosed += Views().ListenViewChanges(raise);
    raise();
    StartRoutine(ShowNotifications());
}

// Has no effect before the view exists, and OnViewOpened moves the banners back to the top.
void QuestProgressPresenter::GiveWayToResult() {
    if (view) view->SetAtFoot(true);
}

// Friends' requests wait until no progress is queued. Each entry is copied and removed before its
// banner starts, so a change that arrives meanwhile is queued as a new entry.
Routine QuestProgressPresenter::ShowNotifications() {
    while (IsPresenting() && view) {
        if (!notifications_.empty()) {
            const QuestData entry = notifications_.front();
            notifications_.pop_front();
            co_await ShowProgress(entry);
        } else if (!matchNotifications_.empty()) {
            const std::string friendId = matchNotifications_.front();
            matchNotifications_.pop_front();
            co_await ShowMatchRequest(friendId);
        }
        // Needed in every pass: with both queues empty, the loop would otherwise never give
        // control back.
        co_await NextFrame();
    }
}

Routine QuestProgressPresenter::ShowProgress(QuestData entry) {
    // The start is read only now, after earlier banners have saved their values.
    QuestNotification banner{.from = ShownProgress(entry.guid), .to = entry.progress};

    if (const auto quest = model_.Row(entry, Session().questManager()->GetQuestListIDForQuest(entry.guid))) {
        if (banner.from == banner.to) co_return;
        banner = {quest->icon, quest->descriptionId, banner.from,
                  banner.to,   quest->objective,     quest->rewardData.Tokens()};
    } else if (const auto* tournament = StaticDataManager::GetEntityComponent<GTournament>(entry.id)) {
        // Points that are not above the last shown value give no banner, and the saved value stays
        // as it is.
        if (banner.from >= banner.to) co_return;
        banner.locId = LowerCase(tournament->name) + "_desc";
        banner.max = LimitedCollector::Unlimited;
        // Reverses OnTournamentChanged, which stored the type as the guid.
        if (ETournamentType type{}; ParseEnum(entry.guid, type)) banner.tournament = TournamentNameId(type);
        const Corvane::Reply<std::shared_ptr<const EventDescription>> loaded;
        // The member holds the operation while this routine is suspended. It has to run before the
        // routine waits for its reply.
        iconLoading_ = ContentInstancier::GetEventDescription(tournament->name, loaded.Success());
        iconLoading_->Run();
        const std::shared_ptr<const EventDescription> description = co_await loaded;
        // Without a description, the trophy cup stands in for the event's icon.
        banner.icon = Pictures::Find(description ? description->icon : "art/trophy-cup");
    } else {
        co_return;
    }

    co_await view->NotifyQuestProgress(banner);
    // Saved only after the banner has passed, so one that is cut off by closing starts from the
    // old value next time. The value is the one shown, not a newer one, so progress made during
    // the banner still gets its own.
    SaveProgress(entry.guid, banner.to);
}

// A guid that was never shown counts from 0.
int QuestProgressPresenter::ShownProgress(const std::string& guid) const {
    const std::vector<QuestProgressState>& shown = Session().prefsManager()->questProgress();
    const auto state = std::ranges::find(shown, guid, &QuestProgressState::guid);
    return state == shown.end() ? 0 : state->progress;
}

// Overwrites the record with this guid or appends one, so that each guid keeps a single record.
void QuestProgressPresenter::SaveProgress(const std::string& guid, int progress) {
    std::vector<QuestProgressState>& shown = Session().prefsManager()->questProgress();
    const auto state = std::ranges::find(shown, guid, &QuestProgressState::guid);
    (state == shown.end() ? shown.emplace_back() : *state) = {guid, progress};
}

Routine QuestProgressPresenter::ShowMatchRequest(std::string friendId) {
    const std::vector<FriendData> friends = Session().playerManager()->GetFriends();
    const auto asking = std::ranges::find(friends, friendId, &FriendData::id);
    // Checked when the banner's turn comes, not when the request is queued. The request is then
    // dropped rather than postponed, since OnFriendsChanged has already remembered its token.
    if (asking == friends.end() || (seesFriends_ && seesFriends_())) co_return;
    const std::string name = asking->Name();
    co_await view->NotifyMatchRequest(name);
}

}  // namespace Korrund
