/*
 * Copies a member's data into the widgets of his slot. TeamMemberSlot fills what all slots share
 * and skips the optional parts that a template lacks; CoopMemberSlot calls it first and then adds
 * the cards.
 */
#include "Tovrenn.Runtime/community/chat/rows/MemberSlots.h"

#include "Engine/SceneFile/Element.h"

namespace Korrund {

void TeamMemberSlot::SetMemberData(const TeamMemberData& member) {
    playerName->SetPlainText(member.name);
    // The player's own name stands out in orange.
    playerName->SetColor(member.isPlayer ? Color{1, 0.68332f, 0.13f, 1} : Color{1, 1, 1, 1});
    const HeroData portrait = HeroData::Of(member.hero, member.skin);
    hero->SetHeroData(portrait);
    // Without a sprite the portrait is hidden rather than left blank.
    hero->Object().SetActive(portrait.sprite != nullptr);
    if (avatar) avatar->SetID(member.avatar);
    if (clanName) clanName->SetPlainText(member.clanName);
    if (clanSymbol) clanSymbol->SetBadge(member.clanBg, member.clanSymbol, member.clanColor);
}

void CoopMemberSlot::SetMemberData(const TeamMemberData& member) {
    TeamMemberSlot::SetMemberData(member);
    cardsGo->SetActive(!member.cards.empty());
    // Exactly one of the two is visible: the cards, or the sign for random ones.
    randomGo->SetActive(member.cards.empty());
    cards.Show(member.cards, [](ProfilCardWidget& tile, EntityId card) { tile.SetCard(card, -1); });
}

ELEMENT(TeamMemberSlot);
ELEMENT(FriendlyTeamMemberSlot);
ELEMENT(CoopMemberSlot);

}  // namespace Korrund
