/*
 * Fills a row with a clan's data, skipping optional parts that the template lacks. onClick is read
 * at each click, so it can be set or replaced after Created.
 */
#include "Tovrenn.Runtime/ui/clans/ClanWidget.h"

#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Korrund {

void ClanWidget::Created() {
    if (!button) return;
    click_ = button->onClick.Connect([this] {
        if (onClick) onClick();
    });
}

void ClanWidget::SetData(const ClanProfilData& clan) {
    clanName->SetPlainText(clan.Name());
    if (totalMedals) totalMedals->SetText(Format("{0:N0}", clan.medals));
    // A maximum of 0 empties the label, where "21/0" would appear otherwise.
    if (memberCount) memberCount->SetText(clan.maxmembers == 0 ? "" : Format("{0}/{1}", clan.members, clan.maxmembers));
    if (clanLevel) clanLevel->SetText(Format("{0:N0}", clan.level + 1));
    if (flag) flag->SetCountry(clan.country);
    if (clanSymbol) clanSymbol->SetBadge(clan);
    if (ownGround) ownGround->SetActive(clan.isPlayerClan);
}

ELEMENT(ClanWidget);

}  // namespace Korrund
