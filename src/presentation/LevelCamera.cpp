/*
 * Fits the grid's current sector into the part of the window that the margins leave free. The path
 * is one way: placeForSector works out a middle and a size from window, margins and grid, and take
 * puts them on node and camera. FocusOn and a resize of the window do that at once,
 * TryFocusOnSmooth over focusDuration. It needs a grid given by FocusOn before, while a resize
 * without one changes nothing.
 */
#include "presentation/LevelCamera.h"

#include "engine/base/Maths.h"
#include "engine/device/Screen.h"

namespace game {

namespace {

constexpr Vec2 design{1280, 720};
constexpr float unitsPerWorld = 100; // of the design, at zoom 1

}

DESCRIBE(LevelCamera) {
    d.base<Scriptlet>();
    d.field("margins", &LevelCamera::margins);
    d.field("frameWidth", &LevelCamera::frameWidth);
    d.field("maxZoom", &LevelCamera::maxZoom);
    d.field("focusDuration", &LevelCamera::focusDuration);
}

void LevelCamera::onCreate() {
    camera_ = node()->get<Camera>();
    Screen::resized.add({this, [this] {
                             // A running tween aims at a place worked out for the old window, and
                             // would overwrite the new one.
                             motion_.cancel();
                             if (grid_) take(placeForSector());
                         }});
}

void LevelCamera::FocusOn(const Ref<InGameGrid>& grid) {
    grid_ = grid;
    take(placeForSector());
}

void LevelCamera::TryFocusOnSmooth() {
    from_ = {node()->position().xy(), camera_->size};
    to_ = placeForSector();
    motion_.cancel();
    motion_ =
        Tween::value(node(), 0, 1, focusDuration,
                     {this, [this](float share) {
                          take({lerp(from_.middle, to_.middle, share), lerp(from_.size, to_.size, share)});
                      }});
    motion_.ease(Ease::InOutCubic);
}

LevelCamera::Place LevelCamera::placeForSector() const {
    Vec2 window = camera_->pixelRect().size();
    float pixels = std::min(window.x / design.x, window.y / design.y); // a unit of the design
    auto [left, bottom, right, top] = margins;
    Vec2 low = Vec2(left, bottom) * pixels, high = window - Vec2(right, top) * pixels;

    Rect sector = grid_->currentSector().sectorRect();
    Vec2 board = sector.size() * unitsPerWorld + Vec2(2, 2) * frameWidth;
    // The tightest of three limits wins: width, height, and maxZoom, which keeps a small board
    // from filling a large window.
    float zoom = std::min({(high.x - low.x) / board.x, (high.y - low.y) / board.y, maxZoom * pixels});
    // Cells take whole pixels and begin at one, so that the pieces of the frame join without a seam.
    float scale = std::floor(zoom * unitsPerWorld * grid_->cellWidth) / grid_->cellWidth;
    Vec2 half = board * (scale / unitsPerWorld / 2);
    // The window's middle is preferred, and left just as far as the margins demand. The inner max
    // keeps the limits in order when rounding makes the board a hair too wide.
    Vec2 middle{std::clamp(window.x / 2, low.x + half.x, std::max(low.x + half.x, high.x - half.x)),
                (low.y + high.y) / 2};
    Vec2 corner = middle - sector.size() * (scale / 2);
    corner = {std::round(corner.x), std::round(corner.y)};
    // Pixels over scale are world units: a window 720 high at 80 pixels a unit gives a size of
    // 4.5, half its height.
    return {sector.min() + (window / 2 - corner) / scale, window.y / 2 / scale};
}

void LevelCamera::take(const Place& place) {
    node()->setPosition({place.middle.x, place.middle.y, node()->position().z});
    camera_->size = place.size;
}

}
