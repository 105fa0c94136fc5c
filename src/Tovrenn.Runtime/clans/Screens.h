#pragma once

#include <functional>
#include <string>

#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// The screens of clans that other features may open.

namespace Korrund {

class ScreenContext;
struct Mail;

// Shows a clan with its members. The player's own clan is kept up to date; another clan is requested from the servers
// once. With `onPlayerProfil`, choosing a member's profile closes the popup and calls that instead.
void ShowClanProfile(PopupSlot& slot, const ScreenContext& context, std::string clanId,
                     std::function<void()> closed = {},
                     std::function<void(const std::string& playerId)> onPlayerProfil = {});
// Shows the clan in the player's document, also while he has only applied. Does nothing without one.
void ShowOwnClanProfile(PopupSlot& slot, const ScreenContext& context);

void ShowClanCreation(PopupSlot& slot, const ScreenContext& context);
void ShowClanSettings(PopupSlot& slot, const ScreenContext& context);  // edits the player's clan
void ShowClanSearch(PopupSlot& slot, const ScreenContext& context);    // closes when he has joined or applied

// Posts a request for a duel or a team match in the clan's chat.
void ShowFriendlyMatchRequest(PopupSlot& slot, const ScreenContext& context);
// The tooltip that explains a friendly duel.
void ShowDuelInfo(PopupSlot& slot, const ScreenContext& context, Vec2 position, Vec2 offset);
// Asks for the partner in an event for two: a clan mate or anybody. A player without a clan may choose a clan mate,
// too. The back key calls neither callback.
void ShowPartnerSelection(PopupSlot& slot, const ScreenContext& context, std::function<void()> onClanMatch,
                          std::function<void()> onRandomMatch);

// Levels count from 0. -1 highlights no level.
void ShowClanLevels(PopupSlot& slot, const ScreenContext& context, int currentLevel);
void ShowClanLevelUp(PopupSlot& slot, const ScreenContext& context, int clanLevel);

// Shows the contents of each level of the clan's chest, for the player's league.
void ShowClanRewardInfo(PopupSlot& slot, const ScreenContext& context);
// Shows what the clan has reached, from the mail "ClanSupply". The caller opens the chest afterwards. For a mail that
// can't be read, `closed` is called at once.
void ShowClanReward(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed);
// Announces the running clan chest. Without one, `closed` is called at once.
void ShowNewClanChest(PopupSlot& slot, const ScreenContext& context, std::function<void(bool goToEvent)> closed);

inline constexpr const char* ClanChestAssetId = "chest12";

}  // namespace Korrund
