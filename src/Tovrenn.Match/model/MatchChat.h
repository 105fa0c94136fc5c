#pragma once

#include <array>
#include <limits>
#include <string_view>

namespace Korrund {

// A chat message in a match is an emote, "#" and its asset id, or one of these keys of the table "gui".
inline constexpr char EmoteMark = '#';
inline constexpr std::array<std::string_view, 6> PresetMessages = {"match_chat_hello",      "match_chat_goodluck",
                                                                   "match_chat_wellplayed", "match_chat_thanks",
                                                                   "match_chat_oops",       "match_chat_goodgame"};

// Limits a player's messages to two in any 5 s, at least 0.5 s apart.
class ChatRate {
public:
    bool Allows(double now) const { return now - last_ >= 0.5 && now - beforeLast_ >= 5; }
    void Sent(double now) {
        beforeLast_ = last_;
        last_ = now;
    }

private:
    double last_ = std::numeric_limits<double>::lowest();  // seconds
    double beforeLast_ = last_;
};

}  // namespace Korrund
