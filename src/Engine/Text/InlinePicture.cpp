#include "Engine/Text/InlinePicture.h"

#include <iterator>
#include <string_view>

namespace Corvane {
namespace {

// Cards by rarity, then what the player earns. The numbers stand in texts.
constexpr std::string_view pictures[] = {"card-mini/common", "card-mini/rare", "card-mini/epic",
                                         "card-mini/unique", "icon/xp",        "icon/gold",
                                         "icon/gem",         "icon/token",     "icon/xpbooster"};
constexpr int cards = 4;
constexpr float cardAspect = 60.0f / 80;

}  // namespace

InlinePicture InlinePicture::Find(int index) {
    if (index < 0 || index >= std::ssize(pictures)) return {"text/" + std::to_string(index), 1};  // isn't there
    return {std::string(pictures[index]), index < cards ? cardAspect : 1};
}

}  // namespace Corvane
