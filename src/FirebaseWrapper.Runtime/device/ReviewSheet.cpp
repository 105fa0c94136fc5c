/*
 * Puts a sheet with five stars and a refusal on a device canvas. Show() adds the component, and
 * Created() builds the tree under its object: a dimming ground first, then the sheet over it. The
 * stars and the refusal become buttons through CloseBy(), and a click on one destroys the object
 * with everything under it. The number of stars goes to the log at most, never back to the caller.
 */
#include "FirebaseWrapper.Runtime/device/ReviewSheet.h"

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Platform.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/device/DeviceCanvas.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

class StoreSheet : public Component {
public:
    void Created() {
        SceneObject& ground = Object().AddChild("ground");
        ground.Place().Fill();
        ground.Add<Panel>().SetPlate({.top = {0, 0, 0, 0.5f}, .bottom = {0, 0, 0, 0.5f}});
        SceneObject& sheet = Object().AddChild("sheet");
        sheet.Place().SetAnchors({0, 0}, {1, 0});
        // Both anchors lie on the lower edge, so the sheet is 484 - 24 = 460 high and leaves 24
        // free at each side.
        sheet.Place().SetOffsets({24, 24}, {-24, 484});
        sheet.Add<Panel>().SetPlate(Theme::FindPlate("row.paper"));
        AddLine(sheet, "title", "Rate Mirevale in the store", 44);
        SceneObject& stars = AddFromTop(sheet, "stars", 0, 150, 130);
        for (int count = 1; count <= 5; count++) {
            SceneObject& star = stars.AddChild("star" + std::to_string(count));
            star.Place().SetSize({130, 130});
            // Star 3 gets 0, star 1 gets (1 - 3) * 160 = -320 and star 5 gets 320. With a width of
            // 130 that leaves gaps of 30.
            star.Place().SetAnchoredPosition({static_cast<float>(count - 3) * 160, 0});
            star.Add<Image>().SetSprite(Pictures::Find("icon/star"));
            CloseBy(star, count);
        }
        CloseBy(AddLine(sheet, "notNow", "Not now", 330), 0);
    }

private:
    static SceneObject& AddLine(SceneObject& sheet, const char* name, const char* text, float top) {
        auto& label = AddFromTop(sheet, name, 60, top, 80).Add<Label>();
        label.SetStyle(TextStyle::Find("row.paper"));
        label.SetAlign(TextAlign::Center);
        label.SetText(text);
        return label.Object();
    }
    void CloseBy(SceneObject& button, int stars) {
        clicks_ += button.Add<PlainButton>().onClick.Connect([this, stars] {
            if (stars > 0) LOG("The store gets " + std::to_string(stars) + " stars");
            Object().Destroy();
        });
    }

    // The handlers hold this, so their connections are kept in the component itself.
    Subscriptions clicks_;
};

}  // namespace

bool ReviewSheet::IsAvailable() {
    return Platform::Facts().hasServices;
}

void ReviewSheet::Show() {
    AddDeviceCanvas("ReviewSheet").Add<StoreSheet>();
}

}  // namespace Corvane
