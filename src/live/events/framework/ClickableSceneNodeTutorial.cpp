#include "live/events/framework/ClickableSceneNodeTutorial.h"

#include "engine/ui/Button.h"

namespace game {

DESCRIBE(ClickableSceneNodeTutorial) {
    d.base<AbstractLobbyTutorial>();
    d.field("accentSceneNodes", &ClickableSceneNodeTutorial::accentSceneNodes);
    d.field("turnOffObjects", &ClickableSceneNodeTutorial::turnOffObjects);
}

void ClickableSceneNodeTutorial::startTutorial() {
    for (auto& object : accentSceneNodes) addButtonToSceneNode(object);
    if (accentSceneNodes.empty()) addButtonToSceneNode(node());
}

void ClickableSceneNodeTutorial::addButtonToSceneNode(const Ref<SceneNode>& object) {
    object->setActive(true);
    auto button = object->get<Button>();
    if (!button) button = object->add<Button>();
    button->onClick.add({this, &ClickableSceneNodeTutorial::stopTutorial});
}

void ClickableSceneNodeTutorial::removeButton(const Ref<SceneNode>& object) {
    if (auto button = object->get<Button>())
        button->onClick.remove({this, &ClickableSceneNodeTutorial::stopTutorial});
}

void ClickableSceneNodeTutorial::stopTutorial() {
    for (auto& object : accentSceneNodes) {
        removeButton(object);
        if (turnOffObjects) object->setActive(false);
    }
    if (accentSceneNodes.empty()) removeButton(node());
    if (e) e->setTutorialShowedValue(node()->name, true);
    completeTutorial();
}

}
