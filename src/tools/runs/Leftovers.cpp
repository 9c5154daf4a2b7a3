/*
 * Looks through the running scenes for what would hold a player up and puts it into words.
 * whatIsLeftOver asks one question after another and returns at the first trouble, so its answer
 * names one cause even if there are more; whatIsSeen just lists the present state.
 */
#include "tools/runs/Leftovers.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/running/ParlivoController.h"
#include "dialogue/sequencer/SequencerCommand.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "lobby/camera/CameraController.h"
#include "lobby/objects/IsoAlive.h"
#include "lobby/objects/ObjectClicker.h"
#include "quests/commands/CircleBlackOutController.h"
#include "quests/commands/RectangleBlackOutController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

std::string whatIsSeen() {
    auto popups = D::i<IPopupManager>();
    auto popup = popups ? popups->activePopup() : nullptr;
    std::string text = Text::format("{0}, time {1}, popup {2}, buttons", Scenes::activeName(), Time::scale(),
                                    popup ? popup->node()->name : "none");
    // Only buttons that can be used are named, as the others offer no way on.
    for (auto& button : Scenes::findAll<Button>())
        if (button->isUsable()) text += " " + button->node()->name;
    return text;
}

std::string whatIsLeftOver(bool hasLife) {
    // Without an ObjectClicker the island's checks don't apply, and the later lines rely on it
    // being there.
    if (!S::di<ObjectClicker>()) return ""; // nobody is there
    if (S::di<ObjectClicker>()->isLocked()) return "nothing on the island can be touched any more";
    if (!S::di<CameraController>()->isUseCamera()) return "the island can't be moved any more";
    if (D::i<DelayedChanges>()->isLocked()) return "nothing is saved any more";
    for (auto& person : Scenes::findAll<IsoAlive>())
        if (person->isHidden()) return person->name + " isn't seen any more";
    auto play = Scenes::findByName("Play");
    if (!play || !play->get<Button>()->isUsable()) return "there is no way into a level any more";
    // A command that still plays counts only without life, since people then start nothing by
    // themselves.
    for (auto& command : ParlivoController::instance()->node()->getAll<SequencerCommand>())
        if (command->isPlaying() && !hasLife) return std::string(Type::of(*command).name()) + " never ends";
    // Either kind of blackout is enough, whatever its shape.
    if (Scenes::find<CircleBlackOutController>() || Scenes::find<RectangleBlackOutController>())
        return "the screen stays dark";
    return "";
}

}
