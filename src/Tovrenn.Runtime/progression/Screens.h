#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// The screens of quests, the daily bonus and mails that other features may open. Chests and reveals are in
// chests/Screens.h.

namespace Korrund {

class ScreenContext;
struct Mail;

// Shows all of the player's quests. A link in a quest's text may close the screen and call `goToFriends`.
void ShowQuests(PopupSlot& slot, const ScreenContext& context, std::function<void()> goToFriends = {});
// Shows the finished quests that give tokens, one by one; each tap collects one. Without any, `closed` is called at
// once. After a refusal by the servers it closes early.
void ShowCompletedQuests(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);
void ShowStarRoad(PopupSlot& slot, const ScreenContext& context);

// Shows the pictures for a link in a quest's text: "hero_volt", "card_frog", "tag_air" for the player's cards with that
// tag, "tag_air_all" for all cards with it. Points are in screen coordinates.
void ShowQuestLinkTooltip(PopupSlot& slot, const ScreenContext& context, Vec2 point, std::string linkId);
void ShowTopQuestTooltip(PopupSlot& slot, const ScreenContext& context, Vec2 point, std::string guid);

// Shows the reward of the achievement `name`.
void ShowAchievementReward(PopupSlot& slot, const ScreenContext& context, const std::string& name,
                           std::function<void()> closed = {});

// Shows the daily bonuses. It closes when today's bonus has been revealed, or the servers have refused it.
void ShowDailyBonus(PopupSlot& slot, const ScreenContext& context, std::function<void(bool wasRefused)> closed);

// These functions only show the mail: the caller deletes it.
void ShowMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed);
void ShowTextMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed);
// For the mail "ClanMsg": the player was removed from his clan, banned, or not accepted.
void ShowClanMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed);
// Shows a gift that arrived without a mail, such as the reward of a video.
void ShowGift(PopupSlot& slot, const ScreenContext& context, EntityId item, std::int64_t amount,
              std::function<void()> closed);

}  // namespace Korrund
