#include "app/focus/QuietMoment.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "level/session/IGameSceneLoader.h"
#include "ui/popups/IPopupManager.h"

namespace game {

bool QuietMoment::isNow() {
    auto scenes = D::i<IGameSceneLoader>(); // a level that was begun is on its way before the scene changes
    auto popups = D::i<IPopupManager>();
    auto dialogues = D::i<IDialogueController>();
    return scenes && !scenes->isLoading() && SceneLoaderManager::activeSceneType() == SceneType::Lobby &&
           popups && !popups->isPopupOpenedOrOpening() && !(dialogues && dialogues->isConversationActive());
}

}
