// The isometric ground of a scene: one in a scene, at the world's origin.
//
// x runs right and up on the screen, y left and up, z straight up; all are counted in tiles. Before drawing it brings
// the enabled IsoObjects into order: what lies wholly behind (greater x or y) or below is drawn first. Their nodes'
// world z tells it to the cameras: 0 for the nearest, 0.1 more for each further one.
#pragma once

#include "engine/base/Vec3.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class IsoObject;

class IsoWorld : public Scriptlet {
public:
    float tileAngle = 30; // degrees, between a tile's edges and the horizon
    float tileSize = 1;   // of an edge, in world units
    float tileHeight = 1; // of one z

    Vec2 toScreen(Vec3 iso) const;              // a point of the world
    Vec3 toIso(Vec2 screen, float z = 0) const; // the point of that height that is seen there
    Vec3 pointer(float z = 0) const;            // the same for the pointer, through the main camera

    void onLateFrame() override;
    static void describe(Describe<IsoWorld>&);

private:
    struct Box {
        IsoObject* object;
        Vec3 min, max;
        float z; // of the node

        float farness() const { return min.x + max.x + min.y + max.y; }
        bool liesBehind(const Box& near) const; // wholly, or below
        bool operator==(const Box&) const = default;
    };
    static std::vector<Box> farthestFirst(std::vector<Box> boxes);

    std::vector<Box> last_; // as they stood when they were last brought into order
};

}
