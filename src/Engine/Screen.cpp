/*
 * Holds one size and resolution for the whole program; until they are set, readers get 1080 by
 * 1920 and 0.
 */
#include "Engine/Screen.h"

namespace Corvane {
namespace {

struct {
    int width = 1080, height = 1920;
    float dpi = 0;
} screen;

}  // namespace

int Screen::Width() {
    return screen.width;
}
int Screen::Height() {
    return screen.height;
}
void Screen::SetSize(int width, int height) {
    screen.width = width;
    screen.height = height;
}
float Screen::Dpi() {
    return screen.dpi;
}
void Screen::SetDpi(float dpi) {
    screen.dpi = dpi;
}

}  // namespace Corvane
