/*
 * Puts a lesson into the popups' parent and starts it. The command stops first, so the sequence
 * goes on whatever happens to the lesson.
 */
#include "quests/commands/SequencerCommandShowTutorial.h"

#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SequencerCommandShowTutorial) { d.base<SequencerCommand>(); }

void SequencerCommandShowTutorial::play(const Value&) {
    stop();
    auto popups = D::i<IPopupParentProvider>();
    auto blueprint =
        getParameter(0).empty() ? nullptr : Assets::load<SceneNode>("Tutorials/" + getParameter(0));
    // The blueprint is tested before a copy is made, so nothing without a lesson gets into the
    // scene.
    if (!popups || !blueprint || !blueprint->get<AbstractLobbyTutorial>()) return;
    instantiate(blueprint, popups->popupParent())->get<AbstractLobbyTutorial>()->showTutorial();
}

}
