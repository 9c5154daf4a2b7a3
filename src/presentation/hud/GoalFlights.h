// What is collected flies on an arc to where it is counted. It goes beside the LevelHud; S::DI finds it.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/draw/SpriteRenderer.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class LevelHud;

class GoalFlights : public Scriptlet {
public:
    // Shares of the way at which the arc's controls stand, from the start and from the end.
    Vec2 bezierCPK1{0.2f, 0.6f}, bezierCPK2{0.7f, 0.2f};
    float arc = 0.25f;        // how far the controls are raised, as a share of the way
    float minT = 1, maxT = 2; // seconds from the left and from the right edge of the board
    Curve animCurve{{0, 0}, {1, 1}};
    float lift = 0.35f; // how much larger it seems halfway
    double interval = 0.04,
           longestWait = 0.2; // seconds between those that start together, and for the last one
    // The last one that the level wants takes its time: so many seconds more, and so many cells wide, with its soft edge,
    // at the top of its arc.
    float lastSeconds = 0.3f, lastWidth = 1.7f;

    // The picture of an element to the sign of the first open goal that it counts for. Without one it has arrived. What is
    // more than the goal wants stays behind and counts as come with the last one.
    void fly(const Ref<SpriteRenderer>& picture, const std::string& view, Action<> landed);
    // To any node. The picture grows or shrinks from the first width to the second, and is gone.
    void fly(Vec3 from, const Ref<Sprite>& picture, const Ref<SceneNode>& to, Vec2 widths, Action<> landed);

    // What gives moves, to where they are counted.
    void flyToMoves(Vec3 from, const Ref<Sprite>& picture, double seconds);

    float getFlyingTime(Vec3 from) const; // seconds

    // Of what makes its own pictures for the flight.
    const Ref<SceneNode>& air() const { return air_; }
    void hide(); // all that still flies, as the level is over

    void onCreate() override;
    static void describe(Describe<GoalFlights>&);

private:
    void launch(const Ref<SpriteRenderer>& flyer, const Ref<SceneNode>& to, Vec2 widths, Action<> landed,
                bool isLast = false, double seconds = 0); // 0: as long as usual

    Ref<LevelHud> hud_;
    Ref<SceneNode> air_;
    std::vector<Ref<SceneNode>> flying_;
    std::unique_ptr<BoardEffects> effects_;
    double nextStart_ = 0, lastLanding_ = 0; // game time
};

}
