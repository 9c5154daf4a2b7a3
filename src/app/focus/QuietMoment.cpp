#include "app/focus/QuietMoment.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/ScenesContainer.h"
#include "engine/scene/Scenes.h"
#include "ui/popups/IPopupManager.h"

namespace game {

bool QuietMoment::isNow() {
    auto scene = ScenesContainer::instance()->getSceneDescription(Scenes::activeName());
    auto popups = D::i<IPopupManager>();
    auto dialogues = D::i<IDialogueController>();
    return scene && scene->type == SceneType::Lobby && popups && !popups->isPopupOpenedOrOpening() &&
           !(dialogues && dialogues->isConversationActive());
}

}
