#include "Engine/Text/InlinePicture.h"

#include <iterator>
#include <string_view>

namespace Corvane {
namespace {

// The numbers of <sprite=N>: cards by rarity, then currencies. Texts use them, so they must not change.
constexpr std::string_view pictures[] = {"card-mini/common", "card-mini/rare", "card-mini/epic",
                                         "card-mini/unique", "icon/xp",        "icon/gold",
                                         "icon/gem",         "icon/token",     "icon/xpbooster"};
constexpr int cards = 4;
constexpr float cardAspect = 60.0f / 80;

}  // namespace

InlinePicture InlinePicture::Find(int index) {
    // an unknown number: a name that no picture has
    if (index < 0 || index >= std::ssize(pictures)) return {"text/" + std::to_string(index), 1};
    return {std::string(pictures[index]), index < cards ? cardAspect : 1};
}

}  // namespace Corvane
