// For who writes a way of the island's camera: the nodes of its points can be moved about and tried, kept under a name for
// "CameraMove", and made from a way that is there.
#pragma once

#include "lobby/camera/CameraController.h"

namespace game {

class CameraDescrTest : public Scriptlet {
public:
    Ref<CameraController> cam; // absent: the one of the scene
    std::vector<Ref<SceneNode>> points;
    Ref<SceneNode> relativeTransform; // from which the way is seen
    Curve easing = Curve::linear(0, 0, 1, 1);
    float time = 7; // seconds

    void doTest();
    void save(const std::string& name);
    void load(const std::string& name);

    static void describe(Describe<CameraDescrTest>&);

private:
    CameraMoveAnimDescr descr(const std::string& name) const;
};

}
