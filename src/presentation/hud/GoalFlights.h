// What is collected flies on an arc to its goal's sign.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "level/goals/WinCondition.h"

namespace game {

class LevelHud;

class GoalFlights : public Scriptlet, public virtual IGoalFlights {
public:
    // Shares of the way at which the arc's controls stand, from the start and from the end.
    Vec2 bezierCPK1{0.2f, 0.6f}, bezierCPK2{0.7f, 0.2f};
    float arc = 0.25f;         // how far the controls are raised, as a share of the way
    Vec2 seconds{0.45f, 0.8f}; // of the shortest and the longest way
    float interval = 0.06f;    // between those that start together

    void Fly(Vec3 from, const std::string& view, const WinCondition& goal, Action<> landed) override;
    // To any place. The picture grows or shrinks from the first width to the second, and is gone.
    void Fly(Vec3 from, const Ref<Sprite>& picture, Vec3 to, Vec2 widths, Action<> landed);

    void onCreate() override;
    static void describe(Describe<GoalFlights>&);

private:
    Ref<LevelHud> hud_;
    double nextStart_ = 0;
};

}
