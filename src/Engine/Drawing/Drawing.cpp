/*
 * Keeps the one main draw list of the program and decides when it is brought up to date and when
 * it is drawn. Frame follows the scene, draws what changed and shows it in the window; captures,
 * saved pictures and checks for hidden elements follow the same list on request. They share one
 * static state, so whatever draws between two frames must leave a note that the window is behind.
 * Work that reads the screen needs an open device, while a dry run draws to a texture instead.
 */
#include "Engine/Drawing/Drawing.h"

#include "Engine/Camera.h"
#include "Engine/Drawing/DrawList.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Screen.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

struct {
    DrawList list;
    Drawing::Costs lastFrame;
    std::vector<TexturePtr> lent;
    bool drawnAhead = false;  // a capture or picture has drawn changes that the window doesn't show yet
    bool onlyOnRequest = false;
    TexturePtr dryScreen;
} drawing;

// Cameras' targets come first, because elements on the screen may show them and would otherwise be
// drawn with the old content.
bool DrawScreen() {
    drawing.list.DrawTargets();
    return drawing.list.DrawScreen(Device::IsOpen() ? *Device::ScreenPicture() : *drawing.dryScreen);
}

}  // namespace

void Drawing::Frame() {
    RectMask::TellClippables();
    const int paintings = drawing.list.Paintings();
    drawing.list.Follow();
    // Zeroes the other costs, so that a frame which returns early below doesn't report those of
    // the frame before.
    drawing.lastFrame = {0, 0, drawing.list.Paintings() - paintings};
    if (drawing.onlyOnRequest && Device::IsOpen()) {
        drawing.list.DrawTargets();  // other code may read the targets at any time
        Device::Flush();
    }
    if (drawing.onlyOnRequest || Window::IsMinimised()) return;
    if (!Device::IsOpen() && !drawing.dryScreen) return;
    // The device counts on and on, so a frame's share is the difference; it includes the draw
    // calls for cameras' targets.
    const Device::Counts before = Device::Total();
    const bool changed = DrawScreen();
    drawing.lastFrame.pixels = drawing.list.LastRedrawn();
    drawing.lastFrame.drawCalls = static_cast<int>(Device::Total().calls - before.calls);
    drawing.lastFrame.quads = static_cast<int>(Device::Total().quads - before.quads);
    // The exchange must stand before `changed`: the other way round, a changed frame would skip it
    // and the flag would cause a needless showing later.
    if (Device::IsOpen()) Window::Show(std::exchange(drawing.drawnAhead, false) || changed);
}

// A picture is given back by dropping the pointer: a use count of 1 means that only `lent` still
// holds it. It keeps its old pixels when lent again.
TexturePtr Drawing::BorrowTarget(int width, int height, const std::string& name) {
    const auto isFree = [&](const TexturePtr& one) { return one.use_count() == 1 && one->Name() == name; };
    // Free pictures of this name but another size go first, so whichever is free afterwards fits.
    // After 480x270, a request for 1920x1080 under the same name drops the small one, unless
    // somebody still holds it.
    std::erase_if(drawing.lent, [&](const TexturePtr& one) {
        return isFree(one) && (one->Width() != width || one->Height() != height);
    });
    for (const TexturePtr& one : drawing.lent)
        if (isFree(one)) return one;
    return drawing.lent.emplace_back(std::make_shared<Texture>(Texture::Kind::Target, width, height, name));
}

TexturePtr Drawing::Capture() {
    if (!Device::IsOpen()) return nullptr;
    drawing.list.Follow();
    // Drawing uses up the changes, so the next Frame may find none; the flag makes it show them
    // all the same.
    drawing.drawnAhead |= DrawScreen();
    const Texture& screen = *Device::ScreenPicture();
    const TexturePtr copy = BorrowTarget(screen.Width(), screen.Height(), "capture");
    Device::Copy(screen, *copy);
    return copy;
}

void Drawing::SavePicture(const std::string& path) {
    if (!Device::IsOpen()) throw Error("there is no window to take a picture of");
    // In these cases Frame doesn't draw the screen, so it has to catch up here.
    if (drawing.onlyOnRequest || Window::IsMinimised()) drawing.list.Follow(), DrawScreen();
    const TexturePtr window = Device::WindowPicture(Window::Width());
    const Picture picture{window->Width(), window->Height(), window->Read()};
    WriteFile(path, picture.ToPng());
}

std::vector<const Drawable*> Drawing::Unseen(std::span<const Drawable* const> elements) {
    // Following may rebuild the entries, and the elements' indices into them must be current
    // before they are looked up.
    if (!Device::IsOpen()) return {};
    drawing.list.Follow();
    return drawing.list.Unseen(elements);
}

int Drawing::HiddenPixels(const Drawable& element, const std::function<bool(const SceneObject&)>& counts) {
    if (!Device::IsOpen()) return 0;
    drawing.list.Follow();
    return drawing.list.HiddenPixels(element, counts);
}

void Drawing::SetSides(TexturePtr picture) {
    if (!Device::IsOpen()) return;
    Device::SetSides(std::move(picture));
    drawing.drawnAhead = true;
}

void Drawing::Render(Camera& camera, const TexturePtr& target, const SceneObject* only) {
    if (!Device::IsOpen()) return;
    // The new target must be in place before the temporary list follows the camera, and the usual
    // one returns only after drawing.
    const TexturePtr usual = std::exchange(camera.target, target);
    DrawList list(camera, only);
    list.Follow();
    list.DrawAll(*target);
    camera.target = usual;
}

void Drawing::Copy(const Texture& source, const Texture& target, const Material& material) {
    if (Device::IsOpen()) Device::Copy(source, target, &material);
}

void Drawing::SetOnlyOnRequest(bool on) {
    drawing.onlyOnRequest = on;
}

void Drawing::SetDryRun(bool on) {
    drawing.dryScreen =
        on ? std::make_shared<Texture>(Texture::Kind::Target, Screen::Width(), Screen::Height()) : nullptr;
}

Drawing::Costs Drawing::LastFrame() {
    return drawing.lastFrame;
}

double Drawing::PixelsFilled() {
    drawing.list.Follow();
    return drawing.list.Pixels();
}

// Pictures still held by a borrower live on, but are no longer lent again.
void Drawing::Reset() {
    drawing.list.Forget();
    drawing.lent.clear();
}

}  // namespace Corvane
