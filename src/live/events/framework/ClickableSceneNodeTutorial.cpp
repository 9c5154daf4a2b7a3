/*
 * Makes scene nodes tappable for one tutorial step and undoes this when the step ends. A tap runs
 * stopTutorial(), which records the step as seen and then calls completeTutorial(). Completing it
 * by another way only takes the handlers off and records nothing.
 */
#include "live/events/framework/ClickableSceneNodeTutorial.h"

#include "engine/ui/Button.h"

namespace game {

DESCRIBE(ClickableSceneNodeTutorial) {
    d.base<AbstractLobbyTutorial>();
    d.field("accentSceneNodes", &ClickableSceneNodeTutorial::accentSceneNodes);
    d.field("turnOffObjects", &ClickableSceneNodeTutorial::turnOffObjects);
}

void ClickableSceneNodeTutorial::startTutorial() {
    for (auto& object : buttons()) addButtonToSceneNode(object);
    // With no nodes listed, the component's own node takes the tap.
    if (buttons().empty()) addButtonToSceneNode(node());
}

void ClickableSceneNodeTutorial::addButtonToSceneNode(const Ref<SceneNode>& object) {
    object->setActive(true);
    auto button = object->get<Button>();
    // A button that the node already has is used as it is. The one added here stays on the node
    // afterwards; removeButton() takes off only the handler.
    if (!button) button = object->add<Button>();
    button->onClick.add({this, &ClickableSceneNodeTutorial::stopTutorial});
}

void ClickableSceneNodeTutorial::removeButton(const Ref<SceneNode>& object) {
    if (auto button = object ? object->get<Button>() : nullptr)
        button->onClick.remove({this, &ClickableSceneNodeTutorial::stopTutorial});
}

void ClickableSceneNodeTutorial::stopTutorial() {
    if (turnOffObjects)
        for (auto& object : accentSceneNodes) object->setActive(false);
    // Set before completion, because isTutorialCompleted() reads this value through
    // needToShowTutorial().
    if (e) e->setTutorialShowedValue(node()->name, true);
    completeTutorial();
}

void ClickableSceneNodeTutorial::completeTutorial() {
    for (auto& object : buttons()) removeButton(object);
    // The own node is cleared as well, since startTutorial() uses it when the list is empty.
    removeButton(node());
    AbstractLobbyTutorial::completeTutorial();
}

}
