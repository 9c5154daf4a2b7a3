/*
 * Puts the fish, on enabling and at each new wide resolution, at the x where the camera's ray
 * through the point given by the resolution meets the plane z = 0. Its own y is kept.
 */
#include "lobby/light/FishLandscapePosition.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceStatus.h"
#include "engine/draw/Camera.h"

namespace game {

DESCRIBE(FishLandscapePosition) {
    d.base<Scriptlet>();
    d.field("fish", &FishLandscapePosition::fish);
}

void FishLandscapePosition::onEnable() {
    auto device = D::i<DeviceStatus>();
    if (!device) return;
    listen(device->onResolutionChange, {this, &FishLandscapePosition::onResolutionChange});
    // The event tells only of later changes, so the present size is passed in here.
    onResolutionChange(device->resolution());
}

void FishLandscapePosition::onResolutionChange(Vec2 resolution) {
    if (resolution.x >= resolution.y) startSteplet(place(resolution));
}

Steplet FishLandscapePosition::place(Vec2 resolution) {
    co_yield nullptr; // the camera has the new size, too
    auto camera = Camera::main();
    if (camera && fish)
        fish->setLocalPosition({camera->ray(resolution).atZ(0).x, fish->localPosition().y, 0});
}

}
