#include "engine/draw/View.h"

#include "engine/base/Maths.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneNode.h"

namespace engine {

View::View(const Camera& camera)
    : area(camera.pixelRect()), isOrthographic(camera.orthographic),
      toWorld_(Affine::make(camera.node()->position(), camera.node()->rotation())),
      fromWorld_(toWorld_.inverse()) {
    float half = isOrthographic ? camera.size : std::tan(toRadians(camera.fieldOfView) / 2);
    pixels_ = half > 0 ? area.height / 2 / half : 0;
}

float View::distance(Vec3 world) const { return fromWorld_.point(world).z; }

Vec3 View::toScreen(Vec3 world) const {
    Vec3 seen = fromWorld_.point(world);
    float scale = isOrthographic ? pixels_ : seen.z != 0 ? pixels_ / seen.z : 0;
    return Vec3(area.centre() + seen.xy() * scale, seen.z);
}

Vec3 View::toWorld(Vec3 screen) const {
    float scale = pixels_ == 0 ? 0 : isOrthographic ? 1 / pixels_ : screen.z / pixels_;
    return toWorld_.point(Vec3((screen.xy() - area.centre()) * scale, screen.z));
}

}
