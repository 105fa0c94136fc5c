#pragma once

#include <string>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/Send.h"
#include "game/GameData.h"

namespace Korrund {

// The native library and the model of its matches without any screen: a player in the lobby of a new world, which is
// deleted with this object.
class BareGame {
public:
    BareGame();
    ~BareGame();

    static void FramesUntil(const std::string& libraryState);  // throws an Error when it takes longer than any match
    static PlayerDoc Me();                                     // after all that was asked for

    template <class Body, class Answer>
    static void Ask(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body = {}) {
        const Subscription sent = Send(request, body, {});
        FinishRequests();
    }

private:
    static void FinishRequests();

    struct EmptyWorld {
        EmptyWorld();
        ~EmptyWorld();
        std::string folder;
    } world_;
    struct RunningLibrary {  // The started library, with the game's data and texts.
        RunningLibrary();
        ~RunningLibrary();
        const XmlLocalizer texts = WrittenTexts();
    } library_;
};

}  // namespace Korrund
