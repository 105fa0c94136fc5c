#pragma once

#include "Tovrenn.Runtime/tutorial/hints/DialogPresenter.h"

namespace Korrund {

struct MatchResultData;

// Shows the result of a training in one sentence, while the camera leaves the field. `progress`: index of the training,
// from 0.
class MatchFtueResultPresenter : public DialogPresenter {
public:
    MatchFtueResultPresenter(IViewManager& views, std::uint32_t progress, const MatchResultData& result);

private:
    void Setup() override;
    void OnViewOpened() override;

    const std::uint32_t progress_;
    const bool hasWon_;
    const double gameTime_;
};

}  // namespace Korrund
