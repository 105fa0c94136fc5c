#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Tovrenn.Runtime/community/battlelog/BattlelogData.h"
#include "Tovrenn.Runtime/community/profile/DeckTiles.h"
#include "Tovrenn.Runtime/ui/CountryFlag.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

class BattlelogPlayerWidget : public Component {
public:
    Ref<Label> playerName, clanName, playerLevel;
    Ref<CountryFlag> flag;
    Ref<ClanSymbol> clanSymbol;
    Ref<DeckTiles> deck;
    Ref<Button> btnProfil;
    PARTS(playerName, clanName, playerLevel, flag, clanSymbol, deck, btnProfil)

    void SetData(const BattlelogPlayerData& player, bool showCardLevels, bool showMastery);
};

// One match of the log. The template for team matches has two players on each side.
class BattlelogWidget : public SimplePoolableObject {
public:
    std::vector<Ref<BattlelogPlayerWidget>> blue, red;
    std::vector<Ref<Label>> scores;
    Ref<Label> matchType;
    Ref<Button> btnReplay, btnCopyDeck;
    PARTS(blue, red, scores, matchType, btnReplay, btnCopyDeck)

    Subscriptions whileShown;  // subscriptions of the buttons for the current match

    bool IsTeamWidget() const { return blue.size() > 1; }
    void SetData(const BattlelogData& entry, bool showMastery);
};

class BattlelogPoolableList : public PoolableList {
public:
    std::function<bool(int rank)> isTeamMatch;

    Ref<SceneObject> teamTemplate;
    PARTS_FROM(PoolableList, teamTemplate)

    void Created() override;

protected:
    SimplePoolableObject* TakeWidget(int rank, SimplePoolableObject* leaving) override;

private:
    std::optional<SimplePool<BattlelogWidget>> teamWidgetPool_;
};

// The player's last matches.
class PopupBattlelog : public AnimatorView {
public:
    Signal<const std::string&> onReplay;        // gets the match's id
    Signal<const std::string&> onPlayerProfil;  // gets the player's id; empty for a bot
    // The deck's owner, and the button's position.
    Signal<const BattlelogPlayerData&, Vec2> onCopyDeck;
    Signal<const BattlelogPlayerData&, std::size_t> onCardInfo;  // a team's first player, and the card's index

    Ref<BattlelogPoolableList> matches;
    Ref<SceneObject> loading, noBattles;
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
