// A square of the island's ground: the land over its water, or a plain picture of both for devices that can't keep up.
// Its pictures are in memory only while the camera is near.
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/base/Bounds.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

class LobbyMapFragment : public Scriptlet {
public:
    PathAndBundleNamePair groundMaskPath, waterPath, groundSimplePath; // no bundle: built in
    Ref<SpriteRenderer> groundRenderer, waterRenderer, groundSimpleRenderer;
    float extents = 4;    // half a side, in world units
    float halfHeight = 4; // where it isn't a square

    Vec2 place() const { return node()->position().xy(); } // of its middle
    bool isVisible(const Bounds& cameraBounds, float boundsMultiplier) const;
    bool canBeLoaded() const;
    // What is missing counts as loaded, too.
    bool isLoaded() const { return isLoaded_ && loadingSprites_ == 0; }

    void load();
    void unload();
    void enableGround(bool isDetailed);

    void onStart() override;
    static void describe(Describe<LobbyMapFragment>&);

private:
    Steplet load(PathAndBundleNamePair path, Ref<SpriteRenderer> renderer);

    bool isLoaded_ = false;
    int loadingSprites_ = 0;
};

}
