#include "engine/device/Screen.h"

#include "engine/base/Error.h"

namespace engine {

namespace {

struct State {
    Vec2 size;
    Rect safeArea;
    std::array<int, 4> notch{};
    float dpi = 96;
    std::set<Orientation> allowed{Orientation::LandscapeLeft, Orientation::LandscapeRight};
    bool isKeptAwake = false;
    std::function<Ref<Texture>()> capture{};
} state;

}

Vec2 Screen::size() { return state.size; }
Rect Screen::safeArea() {
    auto [left, bottom, right, top] = state.notch;
    Rect area = state.safeArea;
    return {area.min() + Vec2(float(left), float(bottom)),
            area.size() - Vec2(float(left + right), float(bottom + top))};
}
void Screen::setNotch(const std::array<int, 4>& notch) {
    state.notch = notch;
    resized.raise();
}
float Screen::dpi() { return state.dpi; }
Orientation Screen::orientation() {
    return state.size.x < state.size.y ? Orientation::Portrait : Orientation::LandscapeLeft;
}
void Screen::allow(std::set<Orientation> orientations) { state.allowed = std::move(orientations); }
const std::set<Orientation>& Screen::allowed() { return state.allowed; }
void Screen::keepAwake(bool awake) { state.isKeptAwake = awake; }
bool Screen::isKeptAwake() { return state.isKeptAwake; }

Ref<Texture> Screen::capture() {
    if (!state.capture) throw Error("nothing draws");
    return state.capture();
}
void Screen::captureWith(std::function<Ref<Texture>()> capture) { state.capture = std::move(capture); }

void Screen::reset(Vec2 size) {
    state = {.size = size, .safeArea = Rect(0, 0, size.x, size.y)};
    resized.clear();
    turned.clear();
}

void Screen::resize(Vec2 size, Rect safeArea, float dpi) {
    Orientation before = orientation();
    bool changed = !(size == state.size && safeArea == state.safeArea);
    state.size = size;
    state.safeArea = safeArea;
    state.dpi = dpi;
    if (changed) resized.raise();
    if (before != orientation()) turned.raise();
}

}
