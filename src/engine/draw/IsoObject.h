// Stands on the isometric ground of the scene: its node follows its position, and as long as it is enabled the
// IsoWorld brings it into the right order with the others. Without an IsoWorld the node stays where it is.
#pragma once

#include "engine/base/Vec3.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class IsoObject : public Scriptlet {
public:
    Vec3 size{1, 1, 1}; // in tiles, from the position towards greater x, y and z

    // Of the corner that is nearest to the viewer; there the node lies.
    Vec3 position() const { return position_; }
    void setPosition(Vec3 position);

    void onCreate() override { place(); }
    static void describe(Describe<IsoObject>&);

private:
    void place();

    Vec3 position_;
};

}
