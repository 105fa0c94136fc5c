// The popup for mails with a final rank and its prize.

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Contract/RankingRules.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"
#include "base/Format.h"
#include "base/Json.h"

namespace Korrund {

// One view serves both kinds of mail. The two presenters below fill the same labels, but look
// their texts up in different tables: "item" and "gui" for a season, "enum" and "quests" for a
// tournament.
class PopupSeasonEndRankingReward : public AnimatorView {
public:
    Ref<LocalizeText> leagueName, seasonNumber;  // for tournaments: their kind and rules
    Ref<Label> rank, goldValue, gemsValue, quilloncoinsValue;
    Ref<StateSelector> rankSelector;
    Ref<SceneObject> goldReward, gemsReward, quilloncoinsReward;
    Ref<Button> btnLeaderboard;
    PARTS(leagueName, seasonNumber, rank, goldValue, gemsValue, quilloncoinsValue, rankSelector, goldReward, gemsReward,
          quilloncoinsReward, btnLeaderboard)

    void SetRank(int place, const RankPrize& prize) {  // `place` counts from 1
        rank->SetText(std::to_string(place));
        // The states are named after the places themselves, so place 2 selects the state "2".
        rankSelector->SetState(std::to_string(place));
        ShowAmount(*goldReward, *goldValue, prize.gold);
        ShowAmount(*gemsReward, *gemsValue, prize.gems);
        ShowAmount(*quilloncoinsReward, *quilloncoinsValue, prize.quilloncoins);
    }

protected:
    void OnCreated() override { allowBackButton = false; }

private:
    static void ShowAmount(SceneObject& reward, Label& value, int amount) {
        // A part of the prize that is 0 disappears as a whole. With 7200 gold, 0 gems and 240
        // quilloncoins, the gems' object is switched off and the other two stay.
        reward.SetActive(amount > 0);
        value.SetText(Format("{0:N0}", amount));
    }
};
VIEW(PopupSeasonEndRankingReward);
FAKE_PRESENTER(PopupSeasonEndRankingReward, [](PopupSeasonEndRankingReward& view) {
    view.leagueName->SetId("enum", "ETournamentType_Weekly");
    view.seasonNumber->SetId("quests", "stargazers_desc");
    view.SetRank(2, {7200, 180, 240});
})

namespace {

using Data = StaticDataManager;

class SeasonEndRankingPresenter : public PopupPresenter<PopupSeasonEndRankingReward> {
public:
    SeasonEndRankingPresenter(const ScreenContext& context, const SeasonRewardMail& body)
        : PopupPresenter(context), body_(body), league_(Data::GetEntityComponent<GMatchSeasonLeague>(body.league)) {
        // Fails in the constructor, where ShowRankingReward can still catch it. OnViewOpened
        // relies on this and uses league_ without another check.
        if (!league_) throw Error("unknown season league " + std::to_string(body_.league));
    }

protected:
    void OnViewOpened() override {
        // The mail's rank counts from 0, as PrizeOf expects, but SetRank wants a place that counts
        // from 1. A stored rank of 1 is therefore shown as place 2, while its prize is looked up
        // with 1.
        view->SetRank(body_.rank + 1, PrizeOf(*league_, body_.rank));
        view->leagueName->SetId("item", league_->sceneAssetId + "_name");
        view->seasonNumber->SetIdWithArgs("gui", "tournament_season_number", {std::int64_t{body_.season}});
        untilClosed += view->btnLeaderboard->onClick.Connect(
            [this] { ShowSeasonRanking(ranking_, Context(), body_.league, body_.season); });
    }

private:
    const SeasonRewardMail body_;
    const GMatchSeasonLeague* league_;
    PopupSlot ranking_{*this};
};

class TournamentEndRankingPresenter : public PopupPresenter<PopupSeasonEndRankingReward> {
public:
    TournamentEndRankingPresenter(const ScreenContext& context, TournamentRewardMail body)
        : PopupPresenter(context), body_(std::move(body)) {
        // ParseEnum has to run first, because it fills type_ for the lookup of the prizes. Once
        // both have succeeded, OnViewOpened can dereference TournamentPrizes(type_).
        if (!ParseEnum(body_.type, type_) || !TournamentPrizes(type_))
            throw Error("unknown tournament type " + body_.type);
    }

protected:
    void OnViewOpened() override {
        // Unlike an unknown type, a tournament that static data lacks is no error: rank, prize and
        // name come from the mail and the type, and only the rules' text depends on it.
        const auto* tournament = Data::GetEntityComponent<GTournament>(body_.staticid);
        view->SetRank(body_.rank + 1, PrizeOf(*TournamentPrizes(type_), body_.rank, body_.IsPremium()));
        view->leagueName->SetId("enum", TournamentNameId(type_));
        view->seasonNumber->SetId("quests", tournament ? TournamentRulesId(*tournament) : "");
        // The number and the id come from the mail, so the button leads to the ranking of the
        // round that the prize was won in, not to the current one.
        untilClosed += view->btnLeaderboard->onClick.Connect(
            [this] { ShowTournamentRanking(ranking_, Context(), type_, body_.nr, body_.staticid); });
    }

private:
    const TournamentRewardMail body_;
    ETournamentType type_ = ETournamentType::Daily;
    PopupSlot ranking_{*this};
};

// The body is JSON text inside a string member of the mail. If the member is missing or holds
// another type, FromJson gets an empty text instead.
template <class Body>
Body BodyOf(const Mail& mail) {
    const Value* member = mail.members.Find("body");
    const auto* json = member ? std::get_if<std::string>(member) : nullptr;
    return FromJson<Body>(json ? *json : "");
}

}  // namespace

void ShowRankingReward(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed) {
    std::shared_ptr<PresenterBase> popup;
    // Only the construction is guarded, since the presenters check their mail there. Show stays
    // outside, so a failure in it can't lead to a second call of `closed` from the handler.
    try {
        // Each type other than "SeasonReward" is read as a tournament's mail.
        if (mail.Type() == "SeasonReward")
            popup = std::make_shared<SeasonEndRankingPresenter>(context, BodyOf<SeasonRewardMail>(mail));
        else
            popup = std::make_shared<TournamentEndRankingPresenter>(context, BodyOf<TournamentRewardMail>(mail));
    } catch (const Error& error) {
        DebugLogger::LogException(Error("The mail " + mail.Type() + " can't be read: " + error.what()));
        return closed();
    }
    slot.Show(std::move(popup), std::move(closed));
}

}  // namespace Korrund
