/*
 * Looks at the active scene's type at each step and ends as soon as it is InGame.
 */
#include "app/panel/spare/WaitInGameSceneTopPanelHolder.h"

#include "app/scenes/SceneLoaderManager.h"

namespace game {

Steplet WaitInGameSceneTopPanelHolder::hold() {
    while (SceneLoaderManager::activeSceneType() != SceneType::InGame) co_yield nullptr;
}

}
