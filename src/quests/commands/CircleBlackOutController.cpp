/*
 * Draws a dark sheet with a round hole whose radius is animated. Both play methods fix the centre
 * with focusOnTarget, start a sound and run the scale steplet between the two radii, in opposite
 * directions. The steplet changes radius_ frame by frame, and paint builds the ring from centre_
 * and radius_. The node destroys itself when a scene starts to load.
 */
#include "quests/commands/CircleBlackOutController.h"

#include "core/registry/SceneManagerExtended.h"
#include "engine/base/Maths.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(CircleBlackOutController) {
    d.base<Graphic>();
    d.field("forwardDuration", &CircleBlackOutController::forwardDuration);
    d.field("reverseDuration", &CircleBlackOutController::reverseDuration);
    d.field("largeRadius", &CircleBlackOutController::largeRadius);
    d.field("smallRadius", &CircleBlackOutController::smallRadius);
    d.field("curveForward", &CircleBlackOutController::curveForward);
    d.field("curveReverse", &CircleBlackOutController::curveReverse);
}

// A target beyond the edge counts as on it.
void CircleBlackOutController::focusOnTarget(const Ref<SceneNode>& targetObject) {
    auto canvas = node()->inParents<Canvas>()->rootCanvas()->node();
    Rect screen = canvas->get<UiRect>()->rect();
    Vec2 share(0.5f, 0.5f);
    auto camera = Camera::main();
    if (targetObject && camera) share = camera->worldToViewport(targetObject->position()).xy();
    // Turns the share of the view into a place on the canvas: with a screen from -400 to 400, a
    // share of 0.25 gives x = -200.
    Vec3 place(lerpClamped(screen.x, screen.max().x, share.x), lerpClamped(screen.y, screen.max().y, share.y),
               0);
    // Goes by way of world space, because paint works in this node's own coordinates and not in
    // those of the canvas.
    centre_ = node()->toLocal(canvas->toWorld(place)).xy();
}

// It is gone with the scene in which it was shown.
void CircleBlackOutController::onCreate() {
    listen(SceneManagerExtended::sceneLoadStarted, {this, &CircleBlackOutController::remove});
}

void CircleBlackOutController::remove() { destroy(node()); }

void CircleBlackOutController::playForward(Action<> callback, Ref<SceneNode> targetObject) {
    focusOnTarget(targetObject);
    AudioManager::instance()->soundController().play("CircleBlackOutOpen");
    startSteplet(scale(largeRadius, smallRadius, forwardDuration, curveForward, std::move(callback)));
}

void CircleBlackOutController::playReverse(Action<> callback, Ref<SceneNode> targetObject) {
    focusOnTarget(targetObject);
    AudioManager::instance()->soundController().play("CircleBlackOutClose");
    startSteplet(scale(smallRadius, largeRadius, reverseDuration, curveReverse, std::move(callback)));
}

Steplet CircleBlackOutController::scale(float from, float to, float duration, Curve curve,
                                        Action<> callback) {
    // Unscaled time keeps the circle moving while game time is slowed or paused. With a duration
    // of 0 the loop is skipped, so nothing is divided by zero.
    for (double time = 0; time < duration; time += Time::unscaledDelta()) {
        radius_ = lerp(from, to, curve(float(time / duration)));
        co_yield nullptr;
    }
    // The loop ends without having reached the full duration, so the exact end is set here. It
    // gets a frame of its own before the callback, which may destroy this node.
    radius_ = to;
    co_yield nullptr;
    callback();
}

// A ring from the circle to beyond the corners of the screen.
void CircleBlackOutController::paint(Brush& brush, const Colour& shown) {
    constexpr int corners = 64;
    Rect screen = rect();
    // No two points of the screen are further apart than its diagonal, so this reaches past the
    // corners from a centre anywhere on it. The extra tenth more than makes up for the flat sides
    // of a 64-sided ring.
    float outside = std::hypot(screen.width, screen.height) * 1.1f;
    Mesh mesh;
    for (int i = 0; i < corners; ++i) {
        float angle = 2 * pi * float(i) / corners;
        Vec2 way(std::cos(angle), std::sin(angle));
        mesh.corners.push_back(centre_ + way * radius_);
        // With a hole larger than that, the ring shrinks to no width instead of turning inside
        // out.
        mesh.corners.push_back(centre_ + way * std::max(outside, radius_));
        int next = (i + 1) % corners;
        // Corners are stored in pairs, inner then outer, and two triangles fill the piece between
        // neighbouring pairs: i = 0 gives 0, 1, 3 and 0, 3, 2. The last pair joins the first
        // again.
        for (int corner : {2 * i, 2 * i + 1, 2 * next + 1, 2 * i, 2 * next + 1, 2 * next})
            mesh.triangles.push_back(corner);
    }
    brush.draw(nullptr, mesh, node()->world(), shown);
}

}
