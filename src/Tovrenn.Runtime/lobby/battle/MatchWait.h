#pragma once

#include <optional>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "base/Owned.h"

namespace Korrund {

// Shown while an opponent is searched: a random card with its story and, after a while, the offer of a match against a
// bot.
class MatchWait : public Component {
public:
    Ref<SceneObject> imageParent, aiOffer;
    Ref<LocalizeText> cardName, cardDescription, matchmakingHint;
    Ref<Button> aiMatchBtn, aiMatchTooltipBtn, cancelBtn;
    PARTS(imageParent, aiOffer, cardName, cardDescription, matchmakingHint, aiMatchBtn, aiMatchTooltipBtn, cancelBtn)

    void Begin(bool isSpectating,
               float durationBeforeAI);  // `durationBeforeAI` in seconds; negative: no bot is offered
    void End();

    void Update();

private:
    void LoadRandomCard();
    void LoadSpectate();
    void LoadPicture(const std::string& assetId);
    void AbortCardLoading();

    Owned<LoadingOperation> cardImageOperation_;
    std::optional<double> offerTime_;  // real time of the offer, until it is made
};

}  // namespace Korrund
