#include "app/startup/RuxaSimpleLoaderView.h"

#include "app/bundles/download/UserDataBundleVerifier.h"
#include "app/startup/UpdateChecker.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Log.h"
#include "engine/scene/PackedTrees.h"
#include "level/session/IGameSceneLoader.h"

namespace game {

DESCRIBE(RuxaSimpleLoaderView) {
    d.base<SimpleLoaderView>();
    d.field("sceneLoaderFactory", &RuxaSimpleLoaderView::sceneLoaderFactory);
}

void RuxaSimpleLoaderView::prepareNextScene() {
    auto type = levelToPlay ? SceneType::InGame : SceneType::Lobby;
    if (auto scene = ScenesContainer::instance()->getSceneDescription(type))
        preparePackedScene(scene->name());
}

void RuxaSimpleLoaderView::goToNextScene() {
    if (!std::exchange(wentToNextScene_, true)) startSteplet(leave());
}

Steplet RuxaSimpleLoaderView::leave() {
    while (UpdateChecker::isUpdateRequired()) co_yield UpdateChecker::askForUpdate();
    SceneLoaderManager::instance()->registerSceneLoaderProvider(this);
    if (enterLevel() || UserDataBundleVerifier::verify(SceneType::Lobby)) co_return;
    D::i<IGameSceneLoader>()->loadLobby();
}

bool RuxaSimpleLoaderView::enterLevel() const {
    if (!levelToPlay) return false;
    auto models = D::i<AbstractGEManager>()->getModelManager();
    auto level = models->getModel<LvlModel>(std::to_string(levelToPlay));
    if (!level) Log::error("there is no level " + std::to_string(levelToPlay));
    return level && D::i<IGameSceneLoader>()->loadLevel(level, false);
}

}
