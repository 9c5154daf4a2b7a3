#include "lobby/objects/IsoStaticBuildBark.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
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

// Beside the icons at the edges, which would cover it; who moves the island on sees it leave with its thing.
static float besideIcons(float x) {
    auto camera = S::di<CameraController>();
    if (!camera) return x;
    Bounds seen = camera->viewBox();
    constexpr float half = 0.95f, reach = 1.2f; // of the sign, and how far it moves at most
    float icons = 0.16f * (seen.max.y - seen.min.y), left = seen.min.x + icons + half,
          right = seen.max.x - icons - half;
    return left < right ? std::clamp(std::clamp(x, left, right), x - reach, x + reach) : x;
}

// Before the fogs, which keep touches from what lies under them, wherever the thing has been moved.
void IsoStaticBuildBark::onLateFrame() {
    constexpr float nearest = -6;
    Vec3 home = node()->parent()->toWorld(home_);
    Vec3 place(besideIcons(home.x), home.y, nearest);
    if (node()->position() != place) node()->setPosition(place);
}

void IsoStaticBuildBark::onReleaseShort() {
    if (site_) site_->onBarkClicked();
}

}
