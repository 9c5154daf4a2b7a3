// The way to all game data: the static entities, the player's data of them, and the levels.
//
//   auto manager = D::i<AbstractGEManager>();
//   auto life = manager->getModelManager()->getModel<ResourceModel>("life");
//   manager->getUserDataManager()->applyUDModifications(life->resourceUserData()->createModificationByValue(-1));
#pragma once

#include "data/entities/AbstractGEModelManager.h"
#include "data/entities/AbstractGEUserDataManager.h"
#include "data/entities/ILevelManager.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AbstractGEManager : public Scriptlet {
public:
    virtual void init() = 0; // builds the managers; they are null before

    // Each load answers once, with "complete" or "failed".
    Event<LoadingEventArgs> loadingEventHandler;

    virtual std::shared_ptr<AbstractGEModelManager> getModelManager() const = 0;
    virtual std::shared_ptr<AbstractGEUserDataManager> getUserDataManager() const = 0;
    virtual std::shared_ptr<ILevelManager> getLevelManager() const = 0;

    // Raised with the new manager of the player's data.
    Event<std::shared_ptr<AbstractGEUserDataManager>> setUserDataManagerEventHandler;

    static void describe(Describe<AbstractGEManager>&);
};

}
