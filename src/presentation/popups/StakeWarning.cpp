/*
 * Asks at most once in a session whether the player really wants to leave. ask() looks for a popup
 * that knows of a loss; without one it answers true at once. Otherwise it hands the callback to
 * the StakeWarning inside the opened popup, whose two buttons lead to answer().
 */
#include "presentation/popups/StakeWarning.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(StakeWarning) {
    d.base<Scriptlet>();
    d.call("GiveUp", &StakeWarning::giveUp);
    d.call("KeepTrying", &StakeWarning::keepTrying);
}

bool StakeWarning::ask(const LvlModel& level, Action<bool> answered) {
    static Ref<AbstractInGameCycleController> askedIn;
    auto session = S::di<AbstractInGameCycleController>();
    auto others = D::i<MechanicPopupsProvidersContainer>();
    PopupArguments arguments;
    std::string name;
    if (others && session != askedIn)
        name = others->getMechanicPopupName(IMechanicPopupProvider::GameState::Prelose, level, &arguments);
    if (name.empty()) {
        answered(true);
        return false;
    }
    // Remembered only when a popup is found, so a session that had nothing to lose is looked at
    // again the next time.
    askedIn = session;
    D::i<IPopupManager>()->openPopup(name, {.opened =
                                                [=](const Ref<Popup>& popup) {
                                                    popup->node()->inChildren<StakeWarning>()->answered_ =
                                                        answered;
                                                    popup->objectiveInit(arguments);
                                                },
                                            .aborted = [=](const std::string&) { answered(true); },
                                            .hidePreviousPopup = false});
    return true;
}

void StakeWarning::answer(bool givesUp) {
    // Closing comes first, so what the callback opens or closes follows it.
    node()->inParents<Popup>()->closePopup();
    answered_(givesUp);
}

}
