/*
 * Drives a change of scene from request to end. loadScene locks the input, notes what was asked
 * and gets a loader from a factory; onCreated hooks up the loader's events and starts it with
 * init. From there those events move the change along until onDestroyed, where end lets go of
 * loader, holds and lock together. isLoading_ is set for that whole time.
 */
#include "app/scenes/SceneLoaderManager.h"

#include "app/scenes/Events.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

DESCRIBE(SceneLoaderManager) {
    d.base<Scriptlet>();
    d.field("sceneLoaderFactory", &SceneLoaderManager::sceneLoaderFactory);
}

Ref<SceneLoaderManager> SceneLoaderManager::instance() { return D::i<SceneLoaderManager>(); }

const SceneDescription* SceneLoaderManager::activeScene() {
    auto manager = instance();
    return manager ? ScenesContainer::instance()->getSceneDescription(manager->currentSceneName_) : nullptr;
}

SceneType SceneLoaderManager::activeSceneType() {
    auto scene = activeScene();
    return scene ? scene->type : SceneType::Unknown;
}

void SceneLoaderManager::onCreate() {
    ComponentProvider::registerComponent<SceneLoaderManager>(this);
    currentSceneName_ = Scenes::activeName();
    listen(Scenes::activeChanged, {this, &SceneLoaderManager::onActiveSceneChanged});
}

// Also by changes that went past this manager, such as the very first ones.
void SceneLoaderManager::onActiveSceneChanged() {
    // The tmp scene is skipped, so the name stays one that reloadScene can sensibly load.
    if (Scenes::activeName() != SceneLoader::tmpSceneName) currentSceneName_ = Scenes::activeName();
}

void SceneLoaderManager::loadScene(const std::string& sceneName, bool hint, Service<IAwaitable> waitForSync,
                                   Ref<SceneLoaderFactory> factory) {
    if (isLoading_)
        return DebugConsole::log("SceneLoaderManager", "multiply scene loading requests", LogType::Exception);
    // Set before any event goes out, so a listener that asks for another change meanwhile is
    // refused.
    isLoading_ = true;
    screen_ = D::i<IUILocker>()->lockGui();
    // Kept in a member because a factory may call back frames later, when the arguments are gone.
    asked_ = {sceneName, hint, std::move(waitForSync)};
    if (!factory) factory = factoryFor(sceneName);
    sceneLoadStart.raise(sceneName);
    notify(SceneLoadingStarted{.sceneName = sceneName, .prevSceneName = Scenes::activeName()});
    if (!factory) return onCreated({});
    factory->createSceneLoader(sceneName, {this, &SceneLoaderManager::onCreated});
}

void SceneLoaderManager::reloadScene(Service<IAwaitable> waitForSync) {
    loadScene(currentSceneName_, false, std::move(waitForSync));
}

Ref<SceneLoaderFactory> SceneLoaderManager::factoryFor(const std::string& sceneName) {
    std::erase(providers_, nullptr); // those that are gone
    // Providers are asked in the order they registered; the first that gives a factory wins, and
    // the default comes last.
    for (auto& provider : providers_)
        if (auto factory = provider->getSceneLoaderFactory(sceneName)) return factory;
    return sceneLoaderFactory;
}

void SceneLoaderManager::registerSceneLoaderProvider(Service<ISceneLoaderProvider> provider) {
    if (std::ranges::find(providers_, provider) == providers_.end())
        providers_.push_back(std::move(provider));
}

void SceneLoaderManager::removeSceneLoaderProvider(const Service<ISceneLoaderProvider>& provider) {
    std::erase(providers_, provider);
}

void SceneLoaderManager::onCreated(Ref<SceneLoader> loader) {
    if (!loader) { // the change comes all the same, without a loading screen
        loader = SceneNode::create("SceneLoader")->add<SceneLoader>();
        // No factory made this loader, so its node has to be destroyed here.
        loader->destroyed.add([](const Ref<SceneLoader>& plain) { destroy(plain->node()); });
    }
    // Set before sceneLoaderCreated is raised, so its listeners can already call holdLoader, which
    // needs loader_.
    loader_ = loader;
    sceneLoaderCreated.raise();
    loader->tmpSceneLoadingBegan.add(
        {this, [this] { tmpSceneLoadStart.raise(loader_->sceneName(), loader_->prevSceneName()); }});
    loader->tmpSceneLoaded.add({this, &SceneLoaderManager::onTmpSceneLoaded});
    loader->sceneReadyToShow.add({this, &SceneLoaderManager::onSceneReadyToShow});
    loader->destroyed.add({this, &SceneLoaderManager::onDestroyed});
    // Comes last, so that no event raised during init is missed. The exchange empties
    // asked_.waitForSync, so the manager doesn't hold on to it.
    loader->init(asked_.sceneName, asked_.hint, std::exchange(asked_.waitForSync, {}));
}

void SceneLoaderManager::onTmpSceneLoaded() {
    currentSceneName_ = loader_->sceneName();
    tmpSceneLoaded.raise(loader_->sceneName(), loader_->prevSceneName());
}

void SceneLoaderManager::onSceneReadyToShow() {
    currentSceneName_ = loader_->sceneName();
    sceneReadyToShow.raise();
}

void SceneLoaderManager::onDestroyed() {
    // Names and failure are read before end, which empties loader_. The news goes out afterwards,
    // when isLoading_ is false again and a listener can start the next change.
    SceneLoadingFinished news;
    news.sceneName = loader_->sceneName();
    news.prevSceneName = loader_->prevSceneName();
    bool hasFailed = loader_->hasFailed();
    end();
    notify(news);
    if (hasFailed) startSteplet(askForLobby());
}

void SceneLoaderManager::end() {
    loader_ = {};
    holds_ = 0;
    screen_.release();
    isLoading_ = false;
    sceneLoaded.raise();
}

// Nothing is left to show but the question.
Steplet SceneLoaderManager::askForLobby() {
    auto question = D::i<QuestionPopupInvoker>()->localizedAsk({"game_damaged", "retry"});
    co_yield question.steplet();
    if (auto lobby = ScenesContainer::instance()->getSceneDescription(SceneType::Lobby))
        loadScene(lobby->name());
}

void SceneLoaderManager::holdLoader() {
    if (!loader_) return DebugConsole::log("SceneLoaderManager", "Loader is null", LogType::Error);
    ++holds_;
    loader_->setHold(true);
}

Steplet SceneLoaderManager::stopHoldingLoader() {
    // With two holders the count goes from 2 to 1 and the first caller waits; the second brings it
    // to 0 and both go on. If the change ends first, end zeroes the count, so the waiters go on
    // and may find loader_ empty.
    if (holds_ > 0) --holds_;
    while (holds_ > 0) co_yield nullptr;
    if (loader_) loader_->setHold(false);
}

}
