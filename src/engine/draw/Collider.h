// The shapes by which things in the world are touched. They lie flat in their node's x-y plane.
#pragma once

#include "engine/base/Rect.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class Collider : public Scriptlet {
public:
    Vec2 offset; // of the shape from the node

    virtual bool contains(Vec2 local) const = 0;
    static void describe(Describe<Collider>&);
};

class BoxCollider : public Collider {
public:
    Vec2 size{1, 1};

    bool contains(Vec2 local) const override;
    static void describe(Describe<BoxCollider>&);
};

// Two half circles with straight sides between them, along the longer side of its size.
class CapsuleCollider : public Collider {
public:
    Vec2 size{1, 2};

    bool contains(Vec2 local) const override;
    static void describe(Describe<CapsuleCollider>&);
};

class PolygonCollider : public Collider {
public:
    std::vector<Vec2> points;

    bool contains(Vec2 local) const override;
    static void describe(Describe<PolygonCollider>&);
};

}
