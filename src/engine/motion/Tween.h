// Changes a value evenly over some time.
//
//   Tween::move(node, to, 0.3).delay(0.1).ease(Ease::OutBack).onComplete({this, &Coin::onArrived});
//
// It starts by itself; the handle may be dropped. The start value is read in the first pass after the delay, the end
// is fixed when the tween is made. Nothing completes in the frame that made it. Tweens of one node run side by side,
// also while the node is inactive, and end without completion when it is destroyed or its life is over. One that is
// made in the onCreate or onStart of its own node lasts through all lives.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Colour.h"
#include "engine/base/Easing.h"
#include "engine/motion/BezierPath.h"
#include "engine/scene/SceneNode.h"

namespace engine {

struct TweenRun;

enum class Completions { Skip, Run };

class Tween {
public:
    Tween() = default; // none: not running, without effect

    static Tween move(const Ref<SceneNode>& node, Vec3 to, double seconds); // in the world
    static Tween moveXY(const Ref<SceneNode>& node, Vec2 to, double seconds);
    static Tween moveX(const Ref<SceneNode>& node, float to, double seconds);
    static Tween moveY(const Ref<SceneNode>& node, float to, double seconds);
    static Tween moveZ(const Ref<SceneNode>& node, float to, double seconds);
    static Tween moveLocal(const Ref<SceneNode>& node, Vec3 to, double seconds);
    static Tween moveLocalX(const Ref<SceneNode>& node, float to, double seconds);
    static Tween moveLocalY(const Ref<SceneNode>& node, float to, double seconds);
    static Tween moveLocalZ(const Ref<SceneNode>& node, float to, double seconds);

    static Tween scale(const Ref<SceneNode>& node, Vec3 to, double seconds);
    static Tween scale(const Ref<SceneNode>& node, float to, double seconds);
    static Tween scaleX(const Ref<SceneNode>& node, float to, double seconds);
    static Tween scaleY(const Ref<SceneNode>& node, float to, double seconds);
    static Tween scaleZ(const Ref<SceneNode>& node, float to, double seconds);

    // Through all degrees in between: 0 to 720 turns twice.
    static Tween rotateLocal(const Ref<SceneNode>& node, Vec3 euler, double seconds);
    static Tween rotateZ(const Ref<SceneNode>& node, float degrees, double seconds); // in the world

    // Of the node's group of widgets if it has one, else of its own renderer or widget.
    static Tween alpha(const Ref<SceneNode>& node, float to, double seconds);
    static Tween colour(const Ref<SceneNode>& node, Colour to, double seconds);

    // Calls `each` with the value in every step. The node may be none.
    static Tween value(const Ref<SceneNode>& node, float from, float to, double seconds, Action<float> each);

    // Along a path in the world. The eased value is the covered share of its length.
    static Tween bezier(const Ref<SceneNode>& node, BezierPath path, double seconds);
    static Tween spline(const Ref<SceneNode>& node, const std::vector<Vec3>& points, double seconds);

    // A delayed call. The node may be none.
    static Tween call(const Ref<SceneNode>& node, double seconds, Action<> action);

    Tween& from(Vec3 start);
    Tween& from(float start);
    Tween& from(Colour start);
    Tween& delay(double seconds);
    Tween& ease(Easing easing);
    Tween& realTime();          // goes on at time scale 0
    Tween& repeat(int times);   // 0: for ever
    Tween& pingPong(int times); // there and back, each way in the given seconds; 0: for ever
    Tween& turnAlong();         // a path: turns the node's x axis into its direction
    Tween& onStart(Action<> action);
    Tween& onComplete(Action<> action); // beside those before it
    std::vector<Action<>> completions() const;

    int id() const;            // 1 and up
    static Tween byId(int id); // none when it has ended
    bool isRunning() const;    // also while it is paused
    int direction() const;     // 1, -1 on the way back, 0 when paused or over
    double elapsed() const;    // seconds without the delay and pauses
    double duration() const;   // of one way
    void pause();
    void resume();

    // Leaves the value where it is.
    void cancel(Completions completions = Completions::Skip);
    static void cancelAll(const Ref<SceneNode>& node, Completions completions = Completions::Skip);

private:
    friend class Engine;

    static void advance(); // once a frame
    static void reset();   // without completions

    static Tween start(const Ref<SceneNode>& node, double seconds);
    static Tween change(int what, unsigned parts, const Ref<SceneNode>& node, std::array<float, 4> to,
                        double seconds);

    std::shared_ptr<TweenRun> run_;
};

}
