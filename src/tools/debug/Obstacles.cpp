#include "tools/debug/Obstacles.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "lobby/objects/IsoFieldController.h"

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
    return island && island->isInitialized() ? "" : whyBoardIsBusy();
}

Ref<Button> findButton(const std::string& name) {
    for (auto& button : Scenes::findAll<Button>())
        if (button->node()->name == name && button->isUsable()) return button;
    return nullptr;
}

}
