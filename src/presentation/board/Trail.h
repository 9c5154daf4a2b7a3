// A ribbon of light behind a moving node, on a child of it. The place at each moment stays for a while.
#pragma once

#include "core/game.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

class Trail : public MeshRenderer {
public:
    float lifeTime = 0.25f; // seconds
    float width = 0.4f;     // at the node; towards the end it runs out
    Colour colour{1, 1, 1, 0.6f}, lastColour{1, 1, 1, 0};

    Bounds bounds() const override;
    void draw(Brush&) override;
    void onLateFrame() override;
    static void describe(Describe<Trail>&);

private:
    struct Point {
        double timeCreated;
        Vec2 position;
    };
    void build();

    std::deque<Point> points_; // newest first
};

}
