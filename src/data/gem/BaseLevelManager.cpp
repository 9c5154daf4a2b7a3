#include "data/gem/BaseLevelManager.h"

#include "core/steplets/StepletRunner.h"

namespace game {

void BaseLevelManager::init() {
    StepletRunner::immortalInstance()->runSteplet(waitForManagers(weak_from_this()));
}

Steplet BaseLevelManager::waitForManagers(std::weak_ptr<BaseLevelManager> waiting) {
    while (auto manager = waiting.lock()) {
        if (manager->modelManager->isLoaded() && manager->udManager->isLoaded()) {
            manager->onManagersLoaded();
            manager->isLoaded_ = true;
            co_return;
        }
        manager.reset();
        co_yield nullptr;
    }
}

int BaseLevelManager::getAmountAvailableLevels() const {
    int amount = 0;
    for (auto& provider : additionalLevelsProviders_) amount += provider->getTotalAmountLevels();
    return amount;
}

}
