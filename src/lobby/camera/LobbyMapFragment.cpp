/*
 * Loads and drops the three pictures of one piece of ground. Each picture has its own steplet, and
 * a counter of those still running tells when the fragment is complete. Unloading stops the
 * steplets before it clears the counter and the renderers, so a late picture can't come back.
 */
#include "lobby/camera/LobbyMapFragment.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "lobby/camera/LobbyMapController.h"

namespace game {

DESCRIBE(LobbyMapFragment) {
    d.base<Scriptlet>();
    d.field("groundMaskPath", &LobbyMapFragment::groundMaskPath);
    d.field("waterPath", &LobbyMapFragment::waterPath);
    d.field("groundSimplePath", &LobbyMapFragment::groundSimplePath);
    d.field("groundRenderer", &LobbyMapFragment::groundRenderer);
    d.field("waterRenderer", &LobbyMapFragment::waterRenderer);
    d.field("groundSimpleRenderer", &LobbyMapFragment::groundSimpleRenderer);
    d.field("extents", &LobbyMapFragment::extents);
    d.field("halfHeight", &LobbyMapFragment::halfHeight);
}

namespace {

Ref<Bundle> bundleOf(const PathAndBundleNamePair& path) {
    return path.assetBundleName.empty() ? Assets::builtIn() : Bundle::named(path.assetBundleName);
}

}

void LobbyMapFragment::onStart() { S::di<LobbyMapController>()->registerFragment(this); }

bool LobbyMapFragment::isVisible(const Bounds& cameraBounds, float boundsMultiplier) const {
    // The fragment grows about its middle, not the camera's box: extents of 4 with a multiplier of
    // 5 reach 20 units each way. Boxes that only touch count as visible.
    Vec2 reach = Vec2(extents, halfHeight) * boundsMultiplier, min = place() - reach, max = place() + reach;
    return min.x <= cameraBounds.max.x && max.x >= cameraBounds.min.x && min.y <= cameraBounds.max.y &&
           max.y >= cameraBounds.min.y;
}

// Only the plain picture's bundle is asked for; the other two may be missing.
bool LobbyMapFragment::canBeLoaded() const { return bool(bundleOf(groundSimplePath)); }

void LobbyMapFragment::load() {
    if (std::exchange(isLoaded_, true)) return;
    // Set before any steplet starts, since one without a bundle has nothing to wait for and goes
    // straight to its decrement.
    loadingSprites_ = 3;
    startSteplet(load(groundMaskPath, groundRenderer));
    startSteplet(load(waterPath, waterRenderer));
    startSteplet(load(groundSimplePath, groundSimpleRenderer));
}

Steplet LobbyMapFragment::load(PathAndBundleNamePair path, Ref<SpriteRenderer> renderer) {
    if (auto bundle = bundleOf(path)) {
        AssetLoad load = bundle->loadAsync(path.fullPath);
        co_yield load;
        renderer->sprite = load.result<Sprite>();
    }
    // Also reached without a bundle, or the fragment would never count as loaded.
    loadingSprites_--;
}

void LobbyMapFragment::unload() {
    if (!std::exchange(isLoaded_, false)) return;
    stopAllSteplets();
    loadingSprites_ = 0;
    for (auto& renderer : {groundRenderer, waterRenderer, groundSimpleRenderer}) {
        // The renderer lets go of the sprite before it is unloaded. The texture goes first because
        // it is reached through the sprite.
        auto sprite = std::exchange(renderer->sprite, {});
        if (!sprite) continue;
        Assets::unload(sprite->texture);
        Assets::unload(sprite);
    }
}

void LobbyMapFragment::enableGround(bool isDetailed) {
    groundRenderer->node()->setActive(isDetailed);
    waterRenderer->node()->setActive(isDetailed);
    groundSimpleRenderer->node()->setActive(!isDetailed);
}

}
