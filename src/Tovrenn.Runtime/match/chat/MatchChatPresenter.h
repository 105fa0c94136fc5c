#pragma once

#include "Tovrenn.Match/model/MatchChat.h"
#include "Tovrenn.Runtime/match/chat/MatchChatWindow.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class MatchPlayer;

// The chat in a match. It lies above all other screens of the match, and has the focus only while its panel is open.
class MatchChatPresenter : public ScreenPresenter<MatchChatWindow> {
public:
    explicit MatchChatPresenter(const ScreenContext& context);

    // Bots send one of four plain emotes. Each is replaced by the matching emote of the bot's hero.
    static std::string GetMappedEmote(std::string_view heroAssetId, const std::string& emote);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override;

private:
    void SetEmotes();
    void OnVisible(bool visible);
    void OnMute(bool muted);
    void OnMessage(const std::string& message);
    void ShowMessage(MatchPlayer& player, const std::string& message);
    bool IsMuted() const;

    std::vector<std::string> emotes_;  // asset ids, indexed by button
    ChatRate rate_;
    bool isStacked_ = false;
};

}  // namespace Korrund
