#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/Countdown.h"

namespace Korrund {

// The quest that the lobby shows, or the time until the next quest: the template TopQuestTile.
class TopQuestWidget : public Component {
public:
    Ref<StateSelector> states;  // "active", "reset"
    Ref<Image> icon;
    Ref<LocalizeText> shortDesc;
    Ref<LimitedCollector> progressBar;
    Ref<SceneObject> timerGroup;
    Ref<Countdown> timer, newQuestTimer;
    PARTS(states, icon, shortDesc, progressBar, timerGroup, timer, newQuestTimer)

    SceneEvent& OnClick() const;

    // Hidden when there is neither a quest nor a time. An increase of the same quest's progress is counted up; `shown`
    // is called afterwards, otherwise at once.
    void SetData(const TopQuestData& data, std::function<void()> shown = {});

    void Created();
    void Disabled() { TellShown(); }

private:
    bool SetQuestData(const TopQuestData::Quest& quest);  // returns whether the progress is being counted up
    void TellShown();

    TopQuestData::Quest quest_;
    std::vector<std::function<void()>> callbacks_;
};

}  // namespace Korrund
