// The base of a game's level manager. It is loaded once both managers have been seen loaded.
#pragma once

#include "data/entities/AbstractGEModelManager.h"
#include "data/entities/AbstractGEUserDataManager.h"
#include "data/entities/ILevelManager.h"
#include "engine/base/Steplet.h"

namespace game {

class BaseLevelManager : public ILevelManager, public std::enable_shared_from_this<BaseLevelManager> {
public:
    BaseLevelManager(std::shared_ptr<AbstractGEModelManager> modelManager,
                     std::shared_ptr<AbstractGEUserDataManager> udManager)
        : modelManager(std::move(modelManager)), udManager(std::move(udManager)) {}
    void init(); // begins to wait for the managers

    bool isLoaded() const override { return isLoaded_; }
    int getUserLevel() const override { return 0; }
    void registerAdditionalLevelsProvider(std::shared_ptr<IAdditionalLevelsProvider> provider) override {
        additionalLevelsProviders_.insert(std::move(provider));
    }
    int getAmountAvailableLevels() const override;

protected:
    virtual void onManagersLoaded() {}

    const std::shared_ptr<AbstractGEModelManager> modelManager;
    const std::shared_ptr<AbstractGEUserDataManager> udManager;

private:
    static Steplet waitForManagers(std::weak_ptr<BaseLevelManager> manager);

    std::set<std::shared_ptr<IAdditionalLevelsProvider>> additionalLevelsProviders_;
    bool isLoaded_ = false;
};

}
