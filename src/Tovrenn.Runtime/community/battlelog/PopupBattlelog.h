#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Tovrenn.Runtime/community/battlelog/BattlelogData.h"
#include "Tovrenn.Runtime/community/profile/DeckTiles.h"
#include "Tovrenn.Runtime/ui/CountryFlag.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

class BattlelogPlayerWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> playerName, clanName, playerLevel;
    Corvane::Ref<CountryFlag> flag;
    Corvane::Ref<ClanSymbol> clanSymbol;
    Corvane::Ref<DeckTiles> deck;
    Corvane::Ref<Corvane::Button> btnProfil;
    PARTS(playerName, clanName, playerLevel, flag, clanSymbol, deck, btnProfil)

    void SetData(const BattlelogPlayerData& player, bool showCardLevels, bool showMastery);
};

// One match of the log. The template for team matches has two players on each side.
class BattlelogWidget : public Corvane::SimplePoolableObject {
public:
    std::vector<Corvane::Ref<BattlelogPlayerWidget>> blue, red;
    std::vector<Corvane::Ref<Corvane::Label>> scores;
    Corvane::Ref<Corvane::Label> matchType;
    Corvane::Ref<Corvane::Button> btnReplay, btnCopyDeck;
    PARTS(blue, red, scores, matchType, btnReplay, btnCopyDeck)

    Corvane::Subscriptions whileShown;  // subscriptions of the buttons for the current match

    bool IsTeamWidget() const { return blue.size() > 1; }
    void SetData(const BattlelogData& entry, bool showMastery);
};

class BattlelogPoolableList : public Corvane::PoolableList {
public:
    std::function<bool(int rank)> isTeamMatch;

    Corvane::Ref<Corvane::SceneObject> teamTemplate;
    PARTS_FROM(PoolableList, teamTemplate)

    void Created() override;

protected:
    Corvane::SimplePoolableObject* TakeWidget(int rank, Corvane::SimplePoolableObject* leaving) override;

private:
    std::optional<Corvane::SimplePool<BattlelogWidget>> teamWidgetPool_;
};

// The player's last matches.
class PopupBattlelog : public Corvane::AnimatorView {
public:
    Corvane::Signal<const std::string&> onReplay;        // gets the match's id
    Corvane::Signal<const std::string&> onPlayerProfil;  // gets the player's id; empty for a bot
    // The deck's owner, and the button's position.
    Corvane::Signal<const BattlelogPlayerData&, Corvane::Vec2> onCopyDeck;
    Corvane::Signal<const BattlelogPlayerData&, std::size_t> onCardInfo;  // a team's first player, and the card's index

    Corvane::Ref<BattlelogPoolableList> matches;
    Corvane::Ref<Corvane::SceneObject> loading, noBattles;
    PARTS(matches, loading, noBattles)

    void SetBattlelogs(std::vector<BattlelogData> entries, bool showMastery);

protected:
    void OnCreated() override;

private:
    void OnInitWidget(BattlelogWidget& row, const BattlelogData& entry);

    std::vector<BattlelogData> battlelogs_;
    bool showMastery_ = false;
};
VIEW(PopupBattlelog);

}  // namespace Korrund
