/*
 * Holds one shared record of what the window reports about the screen and what the game asks of
 * it. The window brings new measures through resize(), which stores them before it raises the
 * events, so that listeners already read the new values.
 */
#include "engine/device/Screen.h"

#include "engine/base/Error.h"

namespace engine {

namespace {

struct ScreenState {
    Vec2 size;
    Rect safeArea;
    std::array<int, 4> notch{};
    float dpi = 96;
    std::set<Orientation> allowed{Orientation::LandscapeLeft, Orientation::LandscapeRight};
    bool isKeptAwake = false;
    std::function<Ref<Texture>()> capture{};
} screen;

}

Vec2 Screen::size() { return screen.size; }
Rect Screen::safeArea() {
    // The notch is kept apart and taken off at each reading, so it outlasts a resize. An area of
    // 800 by 400 at 0, 0 with the notch {40, 0, 0, 20} gives 760 by 380 at 40, 0.
    auto [left, bottom, right, top] = screen.notch;
    Rect area = screen.safeArea;
    return {area.min() + Vec2(float(left), float(bottom)),
            area.size() - Vec2(float(left + right), float(bottom + top))};
}
void Screen::setNotch(const std::array<int, 4>& notch) {
    screen.notch = notch;
    resized.raise();
}
float Screen::dpi() { return screen.dpi; }
Orientation Screen::orientation() {
    // A square counts as landscape.
    return screen.size.x < screen.size.y ? Orientation::Portrait : Orientation::LandscapeLeft;
}
void Screen::allow(std::set<Orientation> orientations) { screen.allowed = std::move(orientations); }
const std::set<Orientation>& Screen::allowed() { return screen.allowed; }
void Screen::keepAwake(bool awake) { screen.isKeptAwake = awake; }
bool Screen::isKeptAwake() { return screen.isKeptAwake; }

Ref<Texture> Screen::capture() {
    if (!screen.capture) throw Error("nothing draws");
    return screen.capture();
}
void Screen::captureWith(std::function<Ref<Texture>()> capture) { screen.capture = std::move(capture); }

void Screen::reset(Vec2 size) {
    // Whatever isn't named here falls back to its default, the notch and the capture function
    // included.
    screen = {.size = size, .safeArea = Rect(0, 0, size.x, size.y)};
    resized.clear();
    turned.clear();
}

void Screen::resize(Vec2 size, Rect safeArea, float dpi) {
    // Has to be asked before the size is overwritten, as it is worked out from it.
    Orientation before = orientation();
    bool changed = !(size == screen.size && safeArea == screen.safeArea);
    screen.size = size;
    screen.safeArea = safeArea;
    screen.dpi = dpi;
    if (changed) resized.raise();
    if (before != orientation()) turned.raise();
}

}
