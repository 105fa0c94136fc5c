#pragma once

#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Engine/Text/Label.h"

namespace Corvane {
class BackgroundDownloader;
}

namespace Korrund {

const BackgroundDownloader* FindDownloader();  // null when all content came with the program

// Shows the progress of a download that runs during the game. Hidden when all content is there.
class SetBackgroundDownload : public Component {
public:
    Ref<Label> text;
    Ref<Gauge> filler;
    PARTS(text, filler)

    void Started();
    void Update();

private:
    float refresh_ = 1;  // seconds since the last update of the text
};

}  // namespace Korrund
