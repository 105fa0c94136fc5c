/*
 * Fills a player's card with name, clan, level, medals, flag, portrait and deck. Only the name's
 * label is required; the other parts may be absent from a template and are then skipped. The name
 * is stored, so that RefreshName can write it again when the language changes while the widget is
 * enabled.
 */
#include "Tovrenn.Runtime/match/widgets/PlayerInfoWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "base/Format.h"

namespace Korrund {

void PlayerInfoWidget::ShowMedals(bool shown) {
    if (medals) medals->Object().Parent()->SetActive(shown);
}

void PlayerInfoWidget::ShowLevel(bool shown) {
    if (playerLevel) playerLevel->Object().Parent()->SetActive(shown);
}

void PlayerInfoWidget::SetPlayerInfos(const MatchPlayerDisplay& player) {
    SetPlayerData(player.name, player.clanName);
    if (heroImage) heroImage->SetHeroData(player.heroData);
    if (flag) {
        flag->SetSprite(player.countryFlag);
        // Hides the image for a player without a flag, so that the flag of an earlier player
        // doesn't remain.
        flag->SetEnabled(player.countryFlag != nullptr);
    }
    if (playerLevel) playerLevel->SetText(Format("{0:N0}", player.playerLevel));
    if (medals) medals->SetText(Format("{0:N0}", player.medals));
    SetClanLogo(player.clanBadgeFrame, player.clanBadgeSymbol, player.clanBadgeConfiguration);
}

void PlayerInfoWidget::SetDeck(std::span<const EntityId> cardsId) {
    if (!deckParent) return;
    const std::vector<Image*> cards = deckParent->GetAllInChildren<Image>();
    // The images in the scene set the limit: with 8 images and 6 cards the last two are hidden,
    // and a ninth card would be left out.
    for (std::size_t i = 0; i < cards.size(); i++) {
        if (i < cardsId.size()) cards[i]->SetSprite(CardRenderer::GetCard(cardsId[i]));
        cards[i]->Object().SetActive(i < cardsId.size());
    }
}

void PlayerInfoWidget::SetPlayerData(std::string name, const std::string& clan) {
    playerName_ = std::move(name);
    RefreshName();
    if (clanName) clanName->SetPlainText(clan);
}

void PlayerInfoWidget::SetClanLogo(SpritePtr bg, SpritePtr badge, const ClanLogoConfiguration& config) {
    if (!clanLogo) return;
    // A clan logo without a frame is hidden and keeps its old symbol.
    clanLogo->Object().SetActive(bg != nullptr);
    if (bg) clanLogo->SetSymbol(std::move(bg), std::move(badge), config);
}

void PlayerInfoWidget::Enabled() {
    languageChange_ = Localisation::ListenLanguageChange([this] { RefreshName(); });
}

void PlayerInfoWidget::RefreshName() {
    // No name yet keeps the scene's text, whereas an empty name is replaced by the default one in
    // the current language.
    if (!playerName_) return;
    playerName->SetPlainText(playerName_->empty() ? Localisation::GetLocaleText("gui", "default_playername")
                                                  : *playerName_);
}

ELEMENT(PlayerInfoWidget);

}  // namespace Korrund
