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
    Vec2 shown = window / std::min(window.x / design.x, window.y / design.y);
    auto [left, bottom, right, top] = margins;
    Vec2 low = shown * -0.5f + Vec2(left, bottom), high = shown * 0.5f - Vec2(right, top);

    Rect sector = grid_->currentSector().sectorRect();
    Vec2 board = sector.size() * unitsPerWorld + Vec2(2, 2) * frameWidth;
    float zoom = std::min({(high.x - low.x) / board.x, (high.y - low.y) / board.y, maxZoom});
    Vec2 half = board * (zoom / 2);
    Vec2 middle{std::clamp(0.f, low.x + half.x, std::max(low.x + half.x, high.x - half.x)),
                (low.y + high.y) / 2};
    float scale = unitsPerWorld * zoom;
    return {sector.centre() - middle / scale, shown.y / 2 / scale};
}

void LevelCamera::take(const Place& place) {
    node()->setPosition({place.middle.x, place.middle.y, node()->position().z});
    camera_->size = place.size;
}

}
