#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of quests, the daily bonus and mails. Chests and reveals are in chests/Screens.h.

namespace Korrund {

class ScreenContext;
struct Mail;

// All of the player's quests. A link in one of them may close the screen and call `goToFriends`.
void ShowQuests(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> goToFriends = {});
// The finished quests that give tokens, one after the other; each tap collects one. Without any, `closed` is called at
// once; after a refusal, some are left.
void ShowCompletedQuests(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);
void ShowStarRoad(Corvane::PopupSlot& slot, const ScreenContext& context);

// The pictures that a link in a text stands for: "hero_volt", "card_frog", "tag_air" for those of the player's cards,
// "tag_air_all" for all. Points are on the screen.
void ShowQuestLinkTooltip(Corvane::PopupSlot& slot, const ScreenContext& context, Corvane::Vec2 point,
                          std::string linkId);
void ShowTopQuestTooltip(Corvane::PopupSlot& slot, const ScreenContext& context, Corvane::Vec2 point, std::string guid);

// What the achievement of that name brings.
void ShowAchievementReward(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& name,
                           std::function<void()> closed = {});

// The track of days. It closes when today's bonus has been revealed, or the servers have refused it.
void ShowDailyBonus(Corvane::PopupSlot& slot, const ScreenContext& context,
                    std::function<void(bool wasRefused)> closed);

// These only show: whoever opens them deletes the mail.
void ShowMail(Corvane::PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed);
void ShowTextMail(Corvane::PopupSlot& slot, const ScreenContext& context, const Mail& mail,
                  std::function<void()> closed);
// "ClanMsg": he was sent away from his clan, banned, or not let in.
void ShowClanMail(Corvane::PopupSlot& slot, const ScreenContext& context, const Mail& mail,
                  std::function<void()> closed);
// A gift that has come without a mail, as that of a video does.
void ShowGift(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId item, std::int64_t amount,
              std::function<void()> closed);

}  // namespace Korrund
