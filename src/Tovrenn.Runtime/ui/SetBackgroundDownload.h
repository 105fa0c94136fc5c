#pragma once

#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Engine/Text/Label.h"

namespace Corvane {
class BackgroundDownloader;
}

namespace Korrund {

const Corvane::BackgroundDownloader* FindDownloader();  // null where all content came with the program

// Shows how far the download of content is that goes on while the game is played. Hidden when everything is there.
class SetBackgroundDownload : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> text;
    Corvane::Ref<Corvane::Gauge> filler;
    PARTS(text, filler)

    void Started();
    void Update();

private:
    float refresh_ = 1;  // seconds since the text was written
};

}  // namespace Korrund
