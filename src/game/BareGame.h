#pragma once

#include <string>

#include "game/GameData.h"

namespace Korrund {

// The native library and the model of its matches without any screen: a player in the lobby of a new world, which is
// deleted with this object.
class BareGame {
public:
    BareGame();
    ~BareGame();

    static void FramesUntil(const std::string& libraryState);  // throws an Error when it takes longer than any match

private:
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
