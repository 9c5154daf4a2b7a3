/*
 * Decides afresh at each call, from the hold lock and the state of the scenes, whether the
 * server's progress may be applied. No answer is stored, so a caller that was refused has to ask
 * again.
 */
#include "app/login/OperationAllowanceContainer.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(OperationAllowanceContainer) { d.implements<IStartService>().creates<IStartService>(); }

void OperationAllowanceContainer::make() {
    ComponentProvider::registerComponent<OperationAllowanceContainer>(shared_from_this());
}

// Between two scenes is the best time: the new one shows it already.
bool OperationAllowanceContainer::isServerSyncAllowed() const {
    // A hold comes first: it refuses even between two scenes.
    if (held_.isLocked()) return false;
    if (Scenes::activeName() == SceneLoader::tmpSceneName) return true;
    auto scenes = SceneLoaderManager::instance();
    return SceneLoaderManager::activeSceneType() != SceneType::InGame && !(scenes && scenes->isLoading());
}

}
