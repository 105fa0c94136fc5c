#pragma once

#include "Tovrenn.Runtime/match/overlay/MatchUnitsView.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Keeps the overlay in step with the current match.
class MatchUnitsPresenter : public ScreenPresenter<MatchUnitsView> {
public:
    explicit MatchUnitsPresenter(const ScreenContext& context);

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;

private:
    void ShowUnits(bool visible);
    void OnEntityAdded(MatchEntity& entity);
    void OnUnitDamage(std::uint32_t value, const MatchEntity& entity);
};

}  // namespace Korrund
