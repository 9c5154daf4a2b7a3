/*
 * Turns nodes of the scene into a description of a camera move and back. What is tried and what is
 * saved both come from the same reading of the nodes' current positions, so a saved way is the one
 * that doTest plays. Loading goes the other way and replaces the nodes, after which they can be
 * moved and saved again.
 */
#include "quests/spare/CameraDescrTest.h"

#include "core/registry/SceneComponentProvider.h"
#include "quests/commands/AnimationDescrKeeper.h"

namespace game {

DESCRIBE(CameraDescrTest) {
    d.base<Scriptlet>();
    d.field("cam", &CameraDescrTest::cam);
    d.field("points", &CameraDescrTest::points);
    d.field("relativeTransform", &CameraDescrTest::relativeTransform);
    d.field("easing", &CameraDescrTest::easing);
    d.field("time", &CameraDescrTest::time);
    d.call("DoTest", &CameraDescrTest::doTest);
    d.call("Save", &CameraDescrTest::save);
    d.call("Load", &CameraDescrTest::load);
}

CameraMoveAnimDescr CameraDescrTest::descr(const std::string& name) const {
    CameraMoveAnimDescr way{.name = name,
                            .relativePosition = relativeTransform->position(),
                            .points = {},
                            .duration = time,
                            .easing = easing};
    for (auto& point : points) way.points.push_back(point->position());
    return way;
}

void CameraDescrTest::doTest() {
    if (!cam) cam = S::di<CameraController>();
    if (cam) cam->applyMovingDescr(descr(""), relativeTransform->position());
}

void CameraDescrTest::save(const std::string& name) {
    AnimationDescrKeeper::instance()->addDescr(descr(name));
}

void CameraDescrTest::load(const std::string& name) {
    auto* way = AnimationDescrKeeper::instance()->getDescr(name);
    // A name that isn't known leaves the present nodes and settings untouched.
    if (!way) return;
    // The loop walks a copy of the list, so that destroying children can't disturb it.
    for (SceneNode* child : std::vector(node()->children())) destroy(child);
    points.clear();
    auto add = [this](const std::string& name, Vec3 place) {
        auto point = SceneNode::create(name, node());
        point->setPosition(place);
        return point;
    };
    // The name is made before the point is added, so the first is "1", the second "2".
    for (Vec3 place : way->points) points.push_back(add(std::to_string(points.size() + 1), place));
    relativeTransform = add("target", way->relativePosition);
    easing = way->easing;
    time = way->duration;
}

}
