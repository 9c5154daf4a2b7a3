/*
 * Decides which ground fragments are in memory. Each camera move is checked against all registered
 * fragments, whose reach is stretched by a multiplier taken from the device's memory; those within
 * the view load, the others unload. A steplet does the first pass once the fragments have
 * registered, then turns on the detailed ground and reports the map as initialized. The colour
 * setters and the ground switch go through the same list, so they reach only what has registered
 * by then.
 */
#include "lobby/camera/LobbyMapController.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "engine/device/Device.h"
#include "lobby/camera/CameraController.h"

namespace game {

DESCRIBE(LobbyMapController::MemoryAndBoundsMultiplier) {
    d.field("ramAmount", &LobbyMapController::MemoryAndBoundsMultiplier::ramAmount);
    d.field("boundsMultiplier", &LobbyMapController::MemoryAndBoundsMultiplier::boundsMultiplier);
}

DESCRIBE(LobbyMapController) {
    d.base<Scriptlet>();
    d.field("minBounds", &LobbyMapController::minBounds);
    d.field("maxBounds", &LobbyMapController::maxBounds);
}

void LobbyMapController::onCreate() { SceneComponentProvider::registerComponent<LobbyMapController>(this); }

void LobbyMapController::onStart() {
    camera_ = S::di<CameraController>();
    camera_->onCameraPosChanged.add({this, &LobbyMapController::onCameraPosChanged});
    startSteplet(start());
}

Steplet LobbyMapController::start() {
    // Fragments register in their own onStart, so a pass before this wait could miss some of them.
    co_yield nullptr; // all fragments are known
    onCameraPosChanged(camera_->viewBox());
    for (int frame = 1; frame < 4; frame++) co_yield nullptr;
    enableGround(true);
    onCameraPosChanged(camera_->viewBox());
    isInitialized_ = true;
}

float LobbyMapController::currentBoundsMultiplier() const {
    // With the default bounds, 1536 MB is halfway and gives a multiplier of 3; less than 1024 MB
    // stays at 1, more than 2048 MB at 5. The divisor is at least 1, so equal bounds don't divide
    // by zero.
    float memory = float(Device::memoryMb() - minBounds.ramAmount);
    return lerpClamped(minBounds.boundsMultiplier, maxBounds.boundsMultiplier,
                       memory / float(std::max(maxBounds.ramAmount - minBounds.ramAmount, 1)));
}

void LobbyMapController::onCameraPosChanged(Bounds cameraBounds) {
    float multiplier = currentBoundsMultiplier();
    // This runs at every camera move. It can, because load and unload return at once when the
    // fragment is already in that state.
    for (auto& fragment : fragments_)
        if (fragment->isVisible(cameraBounds, multiplier))
            fragment->load();
        else
            fragment->unload();
}

bool LobbyMapController::isVisibleLoaded() const {
    Bounds seen = camera_->viewBox();
    float multiplier = currentBoundsMultiplier();
    // Fragments out of view don't count, and with none registered the answer is true.
    return std::ranges::all_of(fragments_, [&](const Ref<LobbyMapFragment>& fragment) {
        return !fragment->isVisible(seen, multiplier) || fragment->isLoaded();
    });
}

Rect LobbyMapController::calculateBorders() const {
    // Both corners start at the origin, so a single fragment at (10, 0) with a reach of 4 gives x
    // from 0 to 14, not from 6. If no fragment can be loaded, the result is an empty rectangle
    // there.
    Vec2 min, max;
    for (auto& fragment : fragments_) {
        if (!fragment->canBeLoaded()) continue;
        Vec2 place = fragment->place(), reach(fragment->extents, fragment->halfHeight);
        min = {std::min(min.x, place.x - reach.x), std::min(min.y, place.y - reach.y)};
        max = {std::max(max.x, place.x + reach.x), std::max(max.y, place.y + reach.y)};
    }
    return {min, max - min};
}

void LobbyMapController::enableGround(bool isDetailed) {
    DebugConsole::log(isDetailed ? "LobbyMapController::EnableGround" : "LobbyMapController::DisableGround");
    for (auto& fragment : fragments_) fragment->enableGround(isDetailed);
}

void LobbyMapController::setWater(const Colour& tint, float gloss, float spec) {
    for (auto& fragment : fragments_) {
        // The tint belongs to the renderer and is set even without a material; gloss and spec need
        // one.
        fragment->waterRenderer->colour = tint;
        if (auto material = fragment->waterRenderer->sharedMaterial()) {
            material->setFloat("_gloss", gloss);
            material->setFloat("_spec", spec);
        }
    }
}

void LobbyMapController::setGround(const Colour& tint, float desature) {
    for (auto& fragment : fragments_)
        if (auto material = fragment->groundRenderer->sharedMaterial()) {
            material->setFloat("_desature", desature);
            material->colour = tint;
        }
}

void LobbyMapController::setSimpleGround(const Colour& tint) {
    for (auto& fragment : fragments_) fragment->groundSimpleRenderer->colour = tint;
}

}
