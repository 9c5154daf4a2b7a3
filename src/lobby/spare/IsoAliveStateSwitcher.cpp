/*
 * Sets a state on a person whenever the animator enters a state or group; leaving doesn't set it
 * back.
 */
#include "lobby/spare/IsoAliveStateSwitcher.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IsoAliveStateSwitcher) {
    d.base<StateHook>();
    d.field("changingIsoName", &IsoAliveStateSwitcher::changingIsoName);
    d.field("stateName", &IsoAliveStateSwitcher::stateName);
}

void IsoAliveStateSwitcher::change(Animator& animator) const {
    auto field = S::di<IsoFieldController>();
    if (!field) return;
    // The field is needed only for the search by name, yet without one the animator's own person
    // isn't changed either.
    auto person = changingIsoName.empty() ? animator.node()->inParents<IsoAlive>()
                                          : field->getIsoFieldObjectByName(changingIsoName).as<IsoAlive>();
    if (person) person->setState(stateName, -1);
}

}
