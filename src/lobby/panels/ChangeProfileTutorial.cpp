/*
 * Keeps a light on the gear of the settings panel, frame by frame, and ends in one of two ways: a
 * finished hint clicks a button of that panel first, a tap on the blocker just completes the
 * tutorial.
 */
#include "lobby/panels/ChangeProfileTutorial.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/panels/LobbySettingsPanel.h"
#include "ui/popups/PopupButton.h"
#include "ui/view/CameraExtension.h"

namespace game {

DESCRIBE(ChangeProfileTutorial) {
    d.base<BaseLobbyTutorial>();
    d.field("firstHint", &ChangeProfileTutorial::firstHint);
    d.field("light", &ChangeProfileTutorial::light);
    d.call("OnHintComplete", &ChangeProfileTutorial::onHintComplete);
    d.call("OnBlockerClicked", &ChangeProfileTutorial::onBlockerClicked);
}

void ChangeProfileTutorial::startTutorial() {
    if (firstHint) firstHint->setActive(true);
    onFrame(); // it is seen before the next one
}

void ChangeProfileTutorial::onFrame() {
    if (auto settings = S::di<LobbySettingsPanel>())
        light->setPosition(CameraExtension::getPosition(*light, *settings->gear));
}

void ChangeProfileTutorial::onHintComplete() {
    auto settings = S::di<LobbySettingsPanel>();
    // Inactive buttons count too, and the first one found is clicked. Without the panel or a
    // button nothing opens, but the tutorial still completes.
    auto buttons = settings ? settings->node()->allInChildren<PopupButton>(Inactive::Include)
                            : std::vector<Ref<PopupButton>>();
    if (!buttons.empty()) buttons[0]->click();
    completeTutorial();
}

}
