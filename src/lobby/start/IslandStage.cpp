/*
 * Answers what a conversation asks of the island: where a speaker's bubble goes, where the faces
 * are, whether a condition holds, and locks for the camera and the gold sign. onCreate registers
 * the object as the scene's IConversationStage. Camera and field are looked up anew at each call,
 * and if one is missing the answer is an empty lock, reference or list.
 */
#include "lobby/start/IslandStage.h"

#include "app/panel/UIPanelItemsController.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Resources.h"
#include "lobby/camera/CameraController.h"
#include "lobby/objects/CustomConditions.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IslandStage) { d.base<Scriptlet>().implements<IConversationStage>(); }

void IslandStage::onCreate() {
    SceneComponentProvider::registerComponent<IConversationStage>(this);
    gold_.changed.add({this, [](bool isShown) {
                           auto signs = S::di<UIPanelItemsController>();
                           if (!signs) return;
                           // Showing is unconditional, but the sign is taken away again only while
                           // the panel reports itself hidden.
                           if (isShown)
                               signs->showItem(Resources::goldResourceName, true);
                           else if (signs->isHidden())
                               signs->hideItem(Resources::goldResourceName, true);
                       }});
}

Lock IslandStage::forbidCameraControl() {
    auto camera = S::di<CameraController>();
    return camera ? camera->forbidCameraControl() : Lock();
}

Lock IslandStage::showGold() { return gold_.lock(); }

bool IslandStage::isTrue(const std::string& condition, const std::string& fromInfo) const {
    return CustomConditions::checkCondition(condition, true, fromInfo);
}

Ref<IsoAlive> IslandStage::findPerson(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    if (!field) return {};
    auto& people = field->isoAlives();
    auto found = std::ranges::find_if(people, [&](auto& person) { return person && person->name == name; });
    // A person whose node is inactive in the tree counts as absent, just like an unknown name.
    return found != people.end() && (*found)->node()->isActiveInTree() ? *found : nullptr;
}

Ref<SceneNode> IslandStage::barkPosition(const std::string& characterName, bool isLeft) const {
    auto field = S::di<IsoFieldController>();
    Ref<IsoFieldObject> speaker = findPerson(characterName);
    // Active people come first; the name is looked for among the objects only when no such person
    // bears it.
    if (!speaker && field && field->objects().contains(characterName)) // a thing that speaks
        speaker = field->getIsoFieldObjectByName(characterName).as<AbstractIsoStaticObject>();
    if (!speaker) return {};
    // The left place is optional: without one, the default place serves both sides.
    return isLeft && speaker->barkBlobPosLeft ? speaker->barkBlobPosLeft : speaker->defaultBarkBlobPos();
}

// Right below the places of their bubbles.
std::vector<Rect> IslandStage::faces() const {
    std::vector<Rect> faces;
    auto field = S::di<IsoFieldController>();
    if (!field) return faces;
    for (auto& person : field->isoAlives()) {
        if (!person || !person->node()->isActiveInTree() || !person->barkBlobPosLeft) continue;
        // With left at (2, 5) and right at (3, 5) the rectangle starts at (2, 4.4), is 1 wide and
        // 0.5 high, and so ends at 4.9, just short of the bubbles.
        Vec3 left = person->barkBlobPosLeft->position(), right = person->defaultBarkBlobPos()->position();
        faces.push_back({left.x, left.y - 0.6f, right.x - left.x, 0.5f});
    }
    return faces;
}

}
