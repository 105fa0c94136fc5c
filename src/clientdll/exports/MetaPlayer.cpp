#include "clientdll/MetaPlayer.h"

#include "clientdll/Callbacks.h"
#include "clientdll/Library.h"

using namespace Korrund;

namespace {

template <class Record>
DllFlag ReadMetaRecord(Record* record) {
    return Guarded([&] {
        const Player* me = record && IsStarted() ? TheConnection().Me() : nullptr;
        if (me) Fill(*me, *record);
        return me != nullptr;
    });
}

}  // namespace

REGISTER(SetMetaCallbackFunction, DllMetaCallback, meta)

DllFlag GetMetaPlayerInfo(DllMetaPlayerData* player) {
    return ReadMetaRecord(player);
}

DllFlag GetMetaPlayerCards(DllMetaCardsData* cards) {
    return ReadMetaRecord(cards);
}

DllFlag GetMetaPlayerDecks(DllMetaDecksData* decks) {
    return ReadMetaRecord(decks);
}

DllFlag GetMetaPlayerRewards(DllMetaRewardsData* rewards) {
    return ReadMetaRecord(rewards);
}
