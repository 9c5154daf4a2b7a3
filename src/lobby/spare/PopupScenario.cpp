/*
 * Works through popupNames as a queue: when one popup closes the next follows, until the queue is
 * empty and the completed event is raised. An aborted popup raises the canceled event and leaves
 * the rest unshown. With no names the completed event comes within runScenario, so listeners must
 * be added before.
 */
#include "lobby/spare/PopupScenario.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(PopupScenario) {
    d.base<Scriptlet>();
    d.field("_popupNames", &PopupScenario::popupNames);
    d.field("_showDelay", &PopupScenario::showDelay);
}

// The player has just come to the second one, and knows it.
static bool isInSecondEpisode() {
    auto levels = RuxaLevelManager::instance();
    auto episode = levels ? levels->getCurrentUserEpisode() : nullptr;
    return episode && episode->calcEpisodeNumber() == 1;
}

void PopupScenario::runScenario() {
    // The queue, once made, also marks the scenario as run, even when it is empty.
    if (popupNameQueue_) throw Error("this PopupScenario has run already");
    popupNameQueue_.emplace(popupNames.begin(), popupNames.end());
    showNextPopup();
}

void PopupScenario::showNextPopup() {
    if (popupNameQueue_->empty()) return complete();
    std::string name = popupNameQueue_->front();
    popupNameQueue_->pop_front();
    // Ends the whole scenario, not just this popup: names behind it aren't shown either.
    if (name == "NewEpizodeOpened/bv_NewEpizodeOpenedPopup" && isInSecondEpisode()) return complete();
    D::i<IPopupManager>()->openPopup(name, {.closed = {this, &PopupScenario::onHidePopupEvent},
                                            .aborted = {this, &PopupScenario::cancel}});
}

void PopupScenario::onHidePopupEvent() {
    // The last popup is followed by this wait too: with showDelay 0.5 the completed event comes
    // half a second after it closes.
    if (showDelay > 0)
        StepletRunner::instance()->delayedCall({this, &PopupScenario::showNextPopup}, double(showDelay),
                                               true);
    else
        showNextPopup();
}

}
