/*
 * Computes where the camera stands and how much it shows, so that a sector fits into the part of
 * the window the HUD leaves free. Jumps, smooth moves and window changes all go through placeFor
 * and take, and sector_ keeps the latest target for them. A live grid must exist before any
 * focusing, because placeFor reads its cell width.
 */
#include "presentation/scene/LevelCamera.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "engine/device/Screen.h"
#include "ui/sound/AudioManager.h"
#include "ui/view/UIScreenTypeManager.h"

namespace game {

namespace {

constexpr Vec2 design{1280, 720};
constexpr float unitsPerWorld = 100; // of the design, at zoom 1

}

DESCRIBE(LevelCamera) {
    d.base<Scriptlet>().implements<ILevelCamera>();
    d.field("margins", &LevelCamera::margins);
    d.field("tabletMargins", &LevelCamera::tabletMargins);
    d.field("frameWidth", &LevelCamera::frameWidth);
    d.field("maxZoom", &LevelCamera::maxZoom);
    d.field("focusDuration", &LevelCamera::focusDuration);
}

void LevelCamera::onCreate() {
    camera_ = node()->get<Camera>();
    SceneComponentProvider::registerComponent<ILevelCamera>(this);
    Screen::resized.add({this, [this] {
                             // A running motion computes its target anew by itself, and a width of
                             // 0 means that nothing has been focused yet.
                             if (!motion_.isRunning() && sector_.width > 0) take(placeFor(sector_));
                         }});
}

void LevelCamera::focusOn(Rect sector) {
    sector_ = sector;
    take(placeFor(sector));
}

void LevelCamera::focusSmoothly(Rect sector, Action<> arrived) {
    // The earlier move's completion still runs, so whoever waits for it isn't forgotten.
    motion_.cancel(Completions::Run);
    sector_ = sector;
    Place from{node()->position().xy(), camera_->size};
    auto move = [this, from](float share) {
        Place to = placeFor(sector_); // the window may change on the way
        take({lerp(from.middle, to.middle, share), lerp(from.size, to.size, share)});
    };
    motion_ = Tween::value(node(), 0, 1, double(focusDuration), {this, move});
    motion_.ease(Ease::InOutCubic).onComplete(std::move(arrived));
}

Steplet LevelCamera::flyOver(Ref<InGameGrid> grid) {
    auto& sectors = grid->sectors();
    if (sectors.size() < 2) co_return;
    grid->shrinkVisibility();
    focusOn(sectors.back().sectorRect());
    co_yield Seconds{0.5};
    // The last sector is shown already: with three sectors this visits 1, then 0.
    for (size_t i = sectors.size() - 1; i-- > 0;) {
        AudioManager::instance()->soundController().play("GridSectorChanged");
        focusSmoothly(sectors[i].sectorRect(), {});
        while (motion_.isRunning()) co_yield nullptr;
    }
    grid->expandVisibility();
}

const std::array<float, 4>& LevelCamera::currentMargins() const {
    auto screen = S::di<UIScreenTypeManager>();
    return screen && screen->currentScreenType() == ScreenType::Tablet ? tabletMargins : margins;
}

LevelCamera::Place LevelCamera::placeFor(Rect sector) const {
    Vec2 window = camera_->pixelRect().size();
    // The tighter side decides: a window of 1600 by 720 gives 1, not 1.25.
    float pixels = std::min(window.x / design.x, window.y / design.y); // a unit of the design
    auto [left, bottom, right, top] = currentMargins();
    Rect safe = Screen::safeArea(); // the HUD stands there
    Vec2 low = safe.min() + Vec2(left, bottom) * pixels, high = safe.max() - Vec2(right, top) * pixels;

    Vec2 board = sector.size() * unitsPerWorld + Vec2(2, 2) * frameWidth;
    float zoom = std::min({(high.x - low.x) / board.x, (high.y - low.y) / board.y, maxZoom * pixels});
    // In world units. With a zoom of 0.777 and a cell width of 1, a cell would take 77.7 pixels
    // and gets 77.
    float cell = InGameGrid::live()->cellWidth;
    // Cells take whole pixels and begin at one, so that the pieces of the frame join without a seam.
    float scale = std::floor(zoom * unitsPerWorld * cell) / cell;
    Vec2 half = board * (scale / unitsPerWorld / 2);
    // The window's middle is preferred, but the margins win. With 290 to 1130 free in a window of
    // 1280, a board 600 wide stays at 640, and one 800 wide moves to 690. The inner max keeps the
    // upper bound from falling below the lower one, which std::clamp forbids.
    Vec2 middle{std::clamp(window.x / 2, low.x + half.x, std::max(low.x + half.x, high.x - half.x)),
                (low.y + high.y) / 2};
    Vec2 corner = middle - sector.size() * (scale / 2);
    corner = {std::round(corner.x), std::round(corner.y)};
    // The size is half the visible height in world units: 720 pixels at 77 a unit give about 4.68.
    return {sector.min() + (window / 2 - corner) / scale, window.y / 2 / scale};
}

void LevelCamera::take(const Place& place) {
    node()->setPosition({place.middle.x, place.middle.y, node()->position().z});
    camera_->size = place.size;
}

}
