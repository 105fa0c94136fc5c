#pragma once

#include <string>

#include "game/GameData.h"

namespace Korrund {

// The library and the model of its matches, without any screen: a player in the lobby of a world where nobody has
// played before. That world goes with this.
class BareGame {
public:
    BareGame();
    ~BareGame();

    static void FramesUntil(const std::string& libraryState);  // an Error when it takes longer than any match

private:
    struct EmptyWorld {
        EmptyWorld();
        ~EmptyWorld();
        std::string folder;
    } world_;
    struct RunningLibrary {  // with the game's data and texts
        RunningLibrary();
        ~RunningLibrary();
        const Corvane::XmlLocalizer texts = WrittenTexts();
    } library_;
};

}  // namespace Korrund
