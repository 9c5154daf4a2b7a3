/*
 * Puts into words what keeps an act from starting or a button from being pressed. whyGameIsBusy()
 * falls back on whyBoardIsBusy(), and both button functions look through the buttons of the scenes
 * by node name: one for a usable button, the other for the reason why there is none.
 */
#include "tools/debug/Obstacles.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/util/StringTools.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "lobby/objects/IsoFieldController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

std::string whyBoardIsBusy() {
    auto session = S::di<FMInGameCycleController>();
    if (!session) return "no level is played";
    bool isAtRest = session->isUserInterventionAwaiting() && !session->isSomethingHappening() &&
                    !session->canSomethingHappen();
    return isAtRest ? "" : "the board isn't at rest";
}

std::string whyGameIsBusy() {
    auto island = S::di<IsoFieldController>();
    // An initialized island is enough by itself; without one the answer of the board decides.
    return island && island->isInitialized() ? "" : whyBoardIsBusy();
}

Ref<Button> findButton(const std::string& name) {
    for (auto& button : Scenes::findAll<Button>())
        if (button->node()->name == name && button->isUsable()) return button;
    return nullptr;
}

std::string whyNotPressed(const std::string& button) {
    std::vector<std::string> names;
    auto popups = D::i<IPopupManager>();
    auto window = popups ? popups->activePopup() : nullptr;
    for (auto& one : Scenes::findAll<Button>()) {
        names.push_back(one->node()->name);
        // The names gathered so far serve only the hint at the end, which is reached when no
        // button matched.
        if (names.back() != button) continue;
        // While a popup is active, a button outside of it counts as covered.
        bool isCovered = window && one->node()->inParents<Popup>() != window;
        return button + (isCovered ? " is covered by " + window->node()->name : " takes no touches");
    }
    return "there is no button " + button + StringTools::didYouMean(button, names);
}

}
