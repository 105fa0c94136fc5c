#pragma once

#include <optional>
#include <string_view>

#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "base/Signal.h"

namespace Korrund {

// What the native library tells of the player beside the document. Each record is read when it is first needed, and
// again when the library says that it has changed.
class MetaCache {
public:
    // Null while the library has none. A record is good until the next frame.
    const MetaPlayerData* PlayerData();
    const MetaCardsData* CardsData();
    const MetaDecksData* DecksData();
    MetaRewardsData* RewardsData();

    // Past the cache: an upgrade or an edit of a deck is in them before its notice has come.
    static std::optional<MetaPlayerData> GetMetaPlayerData();
    static std::optional<MetaCardsData> GetMetaCardsData();
    static std::optional<MetaDecksData> GetMetaDecksData();
    static std::optional<MetaRewardsData> GetMetaRewardsData();

    void OnNotice(std::string_view type, std::string_view param);
    void ReloadPlayerData();
    void ReloadDecksData();  // after an edit; its notice comes with the next frame

    // Not when a record couldn't be read: the last one stays then.
    Corvane::Signal<> onPlayerDataUpdated, onDecksDataUpdated, onRewardsDataUpdated;

private:
    std::optional<MetaPlayerData> playerData_;
    std::optional<MetaCardsData> cardsData_;
    std::optional<MetaDecksData> decksData_;
    std::optional<MetaRewardsData> rewardsData_;
};

}  // namespace Korrund
