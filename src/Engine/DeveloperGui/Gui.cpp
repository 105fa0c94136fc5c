/*
 * Builds the developer windows with Dear ImGui and hands the result to a GuiSurface on a canvas of
 * its own. While something is connected to Pass(), Frame() feeds in the input, runs the callbacks
 * between NewFrame() and Render(), and passes the draw data on. Window, Button, Label, Text and
 * Line add to the ImGui frame that is open during those callbacks. The context, the fonts, the
 * letter texture and the list of this frame's windows are shared through `gui`.
 */
#include "Engine/DeveloperGui/Gui.h"

#include <imgui.h>
#include <imgui_internal.h>  // needed for the order of windows

#include <algorithm>
#include <limits>

#include "Engine/Canvas.h"
#include "Engine/DeveloperGui/GuiSurface.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "base/DebugLogger.h"
#include "base/Files.h"

namespace Corvane {
namespace {

constexpr float letterSize = 32, designedHeight = 1920;

struct OpenWindow {
    ImGuiWindow* window;
    Rect area;
    int order;
};

struct {
    ImGuiContext* context = nullptr;
    ImFont* bold = nullptr;
    TexturePtr letters;
    Ref<GuiSurface> surface;
    std::vector<OpenWindow> windows;  // of this frame
} gui;

// Screen points count y up from the lower edge, ImGui counts down from the upper one: on a screen
// 1080 pixels high, y = 1000 becomes 80.
ImVec2 FromScreen(Vec2 point) {
    return {point.x, static_cast<float>(Screen::Height()) - point.y};
}

ImU32 PackedOf(Color color) {
    return ImGui::ColorConvertFloat4ToU32({color.r, color.g, color.b, color.a});
}

// When the file doesn't exist, ImGui's built-in font takes its place at the same size, so the
// result can be used either way.
ImFont* LoadFont(const char* file) {
    const std::filesystem::path path = ProgramFolder() / "fonts/own" / file;
    ImFontAtlas& fonts = *ImGui::GetIO().Fonts;
    if (std::filesystem::exists(path)) return fonts.AddFontFromFileTTF(path.c_str(), letterSize);
    ImFontConfig config;
    config.SizePixels = letterSize;
    return fonts.AddFontDefault(&config);
}

void Start() {
    gui.context = ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = io.LogFilename = nullptr;  // keeps the library from writing files
    ImGui::GetStyle().ScaleAllSizes(2);         // large enough for fingers
    // The first font in the atlas is ImGui's default, so this one has to be loaded before the bold
    // one.
    LoadFont("Rubik_500Medium.ttf");
    gui.bold = LoadFont("Rubik_700Bold.ttf");

    Picture picture;
    unsigned char* pixels = nullptr;
    io.Fonts->GetTexDataAsRGBA32(&pixels, &picture.width, &picture.height);
    picture.pixels.assign(pixels, pixels + picture.width * picture.height * 4);
    // Alpha is copied into the three color channels, which makes the colors premultiplied: 255,
    // 255, 255, 64 becomes 64, 64, 64, 64.
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4)  // white, with the letters in alpha
        std::fill_n(&picture.pixels[i], 3, picture.pixels[i + 3]);
    gui.letters = MakeTexture(picture, "developer windows");
}

// Made when first needed, and again after Frame() has dropped it or the reference has become null.
GuiSurface& Surface() {
    if (!gui.surface) {
        SceneObject& object = Scenes::Persistent().AddObject("DeveloperWindows");
        auto& canvas = object.Add<Canvas>();
        canvas.sortingOrder = std::numeric_limits<int>::max();
        canvas.FitToScreen();
        gui.surface = &object.Add<GuiSurface>(gui.letters);
    }
    return *gui.surface;
}

void TakeInput(ImGuiIO& io) {
    io.DisplaySize = {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // On a screen 960 pixels high the scale is 960 / 1920 = 0.5, so letters baked at 32 pixels
    // appear at 16.
    io.FontGlobalScale = io.DisplaySize.y / designedHeight;
    // ImGui insists on a positive time step, but the clock may report 0.
    io.DeltaTime = std::max(Clock::RealDeltaTime(), 0.0001f);
    io.MousePos = FromScreen(Input::Position());
    io.MouseDown[0] = Input::IsPressed() || Input::WasPressed();  // a quick tap begins and ends within one frame
}

}  // namespace

Signal<>& Gui::Pass() {
    static Signal<> signal;
    return signal;
}

void Gui::Frame() {
    // Without listeners only the surface goes; the context and its fonts stay for the next time.
    // The reference is cleared at once because Destroy() merely marks the object.
    if (Pass().Empty()) {
        if (gui.surface) gui.surface->Object().Destroy(), gui.surface = nullptr;
        return;
    }
    if (!gui.context) Start();
    TakeInput(ImGui::GetIO());
    gui.windows.clear();
    ImGui::NewFrame();
    Guarded(Pass());
    // Each window is brought to the front in turn, so the last one, with the highest order, ends
    // up foremost: 5, 1, 3 are raised as 1, 3, 5. The sort is stable, so windows of equal order
    // keep the sequence in which they were opened. This has to precede Render(), which gathers the
    // windows in display order.
    std::ranges::stable_sort(gui.windows, {}, &OpenWindow::order);
    std::vector<Rect> areas;
    for (const OpenWindow& open : gui.windows) {
        ImGui::BringWindowToDisplayFront(open.window);
        areas.push_back(open.area);
    }
    ImGui::Render();
    Surface().Show(*ImGui::GetDrawData(), std::move(areas));
}

// The bold font belongs to the context's atlas, so its pointer must be dropped together with the
// context. The next Frame() with a listener starts afresh.
void Gui::Reset() {
    if (gui.context) ImGui::DestroyContext(gui.context);
    gui = {};
}

void Gui::Window(const void* owner, const std::string& title, const Rect& area, int order,
                 const std::function<void()>& content) {
    ImGui::SetNextWindowPos(FromScreen({area.x, area.Top()}));
    ImGui::SetNextWindowSize({area.width, area.height});
    // ImGui shows only what stands before "##" but identifies the window by the whole name:
    // "Log##4096" appears as "Log". Calls with the same title and owner in one frame therefore
    // fill the same window.
    const std::string name = title + "##" + std::to_string(reinterpret_cast<std::uintptr_t>(owner));
    const bool isOpen = ImGui::Begin(name.c_str(), nullptr,
                                     ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoCollapse |
                                         ImGuiWindowFlags_NoBringToFrontOnFocus);
    // Noted even when Begin() returns false, so the area still takes pointers. The current window
    // is this one only until End().
    gui.windows.push_back({ImGui::GetCurrentWindow(), area, order});
    if (isOpen) Guarded(content);
    // ImGui requires End() after each Begin(), whatever that returned.
    ImGui::End();
}

bool Gui::Button(const std::string& label, float minimumHeight) {
    const float usual = ImGui::GetFrameHeight();
    // A width of 0 lets ImGui fit the button to its label.
    return ImGui::Button(label.c_str(), {0, std::max(usual, minimumHeight)});
}

void Gui::Label(std::string_view text) {
    ImGui::TextUnformatted(text.data(), text.data() + text.size());
}

void Gui::Text(std::string_view text, const Rect& area, Color color, float size) {
    const ImVec2 corner = FromScreen({area.x, area.Top()});
    // Left, upper, right and lower edge for clipping. The 0 passed below as wrap width turns line
    // wrapping off, so long lines are cut and not broken.
    const ImVec4 edges(corner.x, corner.y, corner.x + area.width, corner.y + area.height);
    ImGui::GetBackgroundDrawList()->AddText(gui.bold, size, corner, PackedOf(color), text.data(),
                                            text.data() + text.size(), 0, &edges);
}

// Draws nothing without a main camera. Depth is dropped after the projection, so objects in front
// don't hide the line.
void Gui::Line(Vec3 start, Vec3 end, Color color) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Matrix toScreen = camera->WorldToScreen();
    const Vec3 from = toScreen.Point(start), to = toScreen.Point(end);
    ImGui::GetBackgroundDrawList()->AddLine(FromScreen({from.x, from.y}), FromScreen({to.x, to.y}), PackedOf(color), 2);
}

}  // namespace Corvane
