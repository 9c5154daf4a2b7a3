// Shows a person from the side that their heading asks for: of three drawn views the fitting one, mirrored for the left.
//
// The heading is that of an empty node, in degrees about the vertical axis: 0 away from the viewer, 90 to the right. A view
// stays until the heading is well beyond its border, so that none flickers; straight away and straight towards the viewer
// the person keeps to the side where they were.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class HeadingView : public Scriptlet {
public:
    Ref<SceneNode> rotatableBody;

    float heading() const { return rotatableBody ? rotatableBody->localEuler().y : 0; }
    void show(); // now; otherwise once a frame

    void onEnable() override { show(); }
    void onLateFrame() override { show(); }
    static void describe(Describe<HeadingView>&);

private:
    struct View;
    static const View& viewOf(float heading);

    const View* view_ = nullptr;
};

}
