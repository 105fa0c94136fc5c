#pragma once

#include <functional>
#include <string>

#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of clans.

namespace Korrund {

class ScreenContext;
struct Mail;

// Any clan with its members: the player's own one as it changes, another one as the servers tell it once. With
// `onPlayerProfil`, asking for a member's profile closes the popup and leaves that to the caller.
void ShowClanProfile(Corvane::PopupSlot& slot, const ScreenContext& context, std::string clanId,
                     std::function<void()> closed = {},
                     std::function<void(const std::string& playerId)> onPlayerProfil = {});
// The clan in the player's document, also while he has only applied. Nothing without one.
void ShowOwnClanProfile(Corvane::PopupSlot& slot, const ScreenContext& context);

void ShowClanCreation(Corvane::PopupSlot& slot, const ScreenContext& context);
void ShowClanSettings(Corvane::PopupSlot& slot, const ScreenContext& context);  // of the player's clan
void ShowClanSearch(Corvane::PopupSlot& slot, const ScreenContext& context);    // closes when he has joined or applied

// Posts a request for a duel or a team match in the clan's chat.
void ShowFriendlyMatchRequest(Corvane::PopupSlot& slot, const ScreenContext& context);
// The tooltip that tells what such a match is.
void ShowDuelInfo(Corvane::PopupSlot& slot, const ScreenContext& context, Corvane::Vec2 position, Corvane::Vec2 offset);
// Asks with whom he plays an event for two; also one without a clan may choose that. The back key calls neither.
void ShowPartnerSelection(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> onClanMatch,
                          std::function<void()> onRandomMatch);

// Levels count from 0. The table marks none for -1.
void ShowClanLevels(Corvane::PopupSlot& slot, const ScreenContext& context, int currentLevel);
void ShowClanLevelUp(Corvane::PopupSlot& slot, const ScreenContext& context, int clanLevel);

// What each level of the clan's chest holds in the player's league.
void ShowClanRewardInfo(Corvane::PopupSlot& slot, const ScreenContext& context);
// The mail "ClanSupply": what the clan has reached. The caller opens the chest afterwards. For a mail that can't be
// read `closed` is called at once.
void ShowClanReward(Corvane::PopupSlot& slot, const ScreenContext& context, const Mail& mail,
                    std::function<void()> closed);
// Announces the chest that runs. Without one `closed` is called at once.
void ShowNewClanChest(Corvane::PopupSlot& slot, const ScreenContext& context,
                      std::function<void(bool goToEvent)> closed);

inline constexpr const char* ClanChestAssetId = "chest12";

}  // namespace Korrund
