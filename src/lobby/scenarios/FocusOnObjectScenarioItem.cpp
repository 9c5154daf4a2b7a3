#include "lobby/scenarios/FocusOnObjectScenarioItem.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/camera/CameraController.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/scenarios/LobbyToLobbyPasser.h"

namespace game {

DESCRIBE(FocusOnObjectScenarioItem) { d.base<AbstractScenarioItem>(); }

bool FocusOnObjectScenarioItem::checkCondition() {
    auto passer = LobbyToLobbyPasser::instance();
    return passer && !passer->focusTarget.empty();
}

void FocusOnObjectScenarioItem::execute() {
    auto target = std::exchange(LobbyToLobbyPasser::instance()->focusTarget, {});
    auto camera = S::di<CameraController>();
    auto field = S::di<IsoFieldController>();
    auto object = field ? field->getIsoFieldObjectByName(target) : nullptr;
    if (!camera || !object ||
        !camera->tryFocusOnObjectSmooth(
            object->focusTransform(),
            {.choseFastest = false, .onFocused = {this, &FocusOnObjectScenarioItem::finishExecute}}))
        finishExecute();
}

}
