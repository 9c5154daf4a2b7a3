#include "lobby/objects/IsoStaticBuildBark.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "engine/device/Screen.h"
#include "lobby/camera/CameraController.h"
#include "lobby/objects/IsoStaticBuildingObject.h"

namespace game {

DESCRIBE(IsoStaticBuildBark) {
    d.base<BaseIsoFieldObject>().order(1001); // after IsoWorld has moved its thing
    d.field("progress", &IsoStaticBuildBark::progress);
    d.field("completeIcon", &IsoStaticBuildBark::completeIcon);
    d.field("bar", &IsoStaticBuildBark::bar);
    d.field("time", &IsoStaticBuildBark::time);
}

void IsoStaticBuildBark::init(Ref<IsoStaticBuildingObject> site) {
    site_ = std::move(site);
    fullBar_ = bar->sprite;
    home_ = node()->localPosition();
    node()->setActive(true);
}

void IsoStaticBuildBark::setProgress(float amount, int secondsLeft) {
    time->text = TimeUtils::timeSpanToString(std::chrono::seconds(secondsLeft), "m:ss");
    float width = std::round(fullBar_->rect.width * std::clamp(amount, 0.05f, 1.f));
    if (bar->sprite != fullBar_ && bar->sprite->rect.width == width) return;
    Rect part = fullBar_->rect;
    part.width = width;
    bar->sprite = Sprite::create(fullBar_->texture, part,
                                 {fullBar_->pivot.x * fullBar_->rect.width / width, fullBar_->pivot.y});
    bar->sprite->pixelsPerUnit = fullBar_->pixelsPerUnit;
}

void IsoStaticBuildBark::showCompleteIcon() {
    progress->setActive(false);
    completeIcon->setActive(true);
}

// Beside the icons at the edges and below the counters, which would cover it; who moves the island on sees it leave with its
// thing.
static Vec2 besideIcons(Vec2 place) {
    auto camera = S::di<CameraController>();
    if (!camera) return place;
    constexpr float icons = 116, counters = 76;             // as wide and as high, as widgets are measured
    constexpr float half = 0.95f, height = 1, reach = 1.2f; // of the sign, and how far it moves at most
    Bounds seen = camera->viewBox();
    Vec2 corner = seen.min.xy(), size = seen.max.xy() - corner;
    float unit = std::min(size.x / 1280, size.y / 720), pixel = size.y / Screen::size().y;
    Rect safe = Screen::safeArea();
    float left = corner.x + safe.min().x * pixel + icons * unit + half,
          right = corner.x + safe.max().x * pixel - icons * unit - half,
          top = corner.y + safe.max().y * pixel - counters * unit - height;
    Vec2 free(left < right ? std::clamp(place.x, left, right) : place.x, std::min(place.y, top));
    return {std::clamp(free.x, place.x - reach, place.x + reach), std::max(free.y, place.y - reach)};
}

// Before the fogs, which keep touches from what lies under them, wherever the thing has been moved.
void IsoStaticBuildBark::onLateFrame() {
    constexpr float nearest = -6;
    Vec2 free = besideIcons(node()->parent()->toWorld(home_).xy());
    Vec3 place(free.x, free.y, nearest);
    if (node()->position() != place) node()->setPosition(place);
}

void IsoStaticBuildBark::onReleaseShort() {
    if (site_) site_->onBarkClicked();
}

}
