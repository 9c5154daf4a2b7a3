/*
 * Carries a position from one camera's view into another's by way of the screen point they share.
 * With one layer for both, or a camera missing, it stays as it is.
 */
#include "ui/view/CameraExtension.h"

#include "engine/scene/SceneNode.h"
#include "ui/view/UITools.h"

namespace game {

Vec3 CameraExtension::getPosition(const SceneNode& whoAsks, const SceneNode& from) {
    Vec3 place = from.position();
    auto theirs = UITools::findCameraForLayer(from.layer), own = UITools::findCameraForLayer(whoAsks.layer);
    if (from.layer == whoAsks.layer || !theirs || !own) return place;
    Vec3 onScreen = theirs->worldToScreen(place);
    // An orthographic camera keeps the depth of `from`; otherwise the ray is cut at the asker's
    // own depth.
    return own->ray(onScreen.xy()).atZ(own->orthographic ? place.z : whoAsks.position().z);
}

}
