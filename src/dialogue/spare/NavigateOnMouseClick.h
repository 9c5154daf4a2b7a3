// Sends somebody where the player points on the ground. Who finds the way is an INavigationAgent on the same node.
#pragma once

#include "core/game.h"
#include "engine/draw/Ray.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class INavigationAgent {
public:
    virtual ~INavigationAgent() = default;
    virtual void setDestination(Vec3 place) = 0;
    virtual float remainingDistance() const = 0;
};

class NavigateOnMouseClick : public Scriptlet {
public:
    enum class MouseButtonType { Left, Right, Middle };

    std::string idle, run; // states of the animator
    MouseButtonType mouseButton = MouseButtonType::Left;

    // Where the ray meets the ground at this height; nothing when it doesn't.
    static std::optional<Vec3> groundPoint(const Ray& ray, float height);

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<NavigateOnMouseClick>&);

private:
    Ref<INavigationAgent> agent_;
};

}
