#pragma once

#include <optional>
#include <string_view>

#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "base/Signal.h"

namespace Korrund {

// The native library's data about the player that isn't in the document. Each record is read when it is first needed,
// and again after the library has reported a change.
class MetaCache {
public:
    // Null while the library has no such record. A record is valid until the next frame.
    const MetaPlayerData* PlayerData();
    const MetaCardsData* CardsData();
    const MetaDecksData* DecksData();
    MetaRewardsData* RewardsData();

    // Bypasses the cache: these include an upgrade or a changed deck before its notice has arrived.
    static std::optional<MetaPlayerData> GetMetaPlayerData();
    static std::optional<MetaCardsData> GetMetaCardsData();
    static std::optional<MetaDecksData> GetMetaDecksData();
    static std::optional<MetaRewardsData> GetMetaRewardsData();

    void OnNotice(std::string_view type, std::string_view param);
    void ReloadPlayerData();
    void ReloadDecksData();  // for use after an edit, whose notice arrives only in the next frame

    // Not sent when a record can't be read; the last one is kept then.
    Signal<> onPlayerDataUpdated, onDecksDataUpdated, onRewardsDataUpdated;

private:
    std::optional<MetaPlayerData> playerData_;
    std::optional<MetaCardsData> cardsData_;
    std::optional<MetaDecksData> decksData_;
    std::optional<MetaRewardsData> rewardsData_;
};

}  // namespace Korrund
