/*
 * Creates user data for each resource model, and sets isLoaded_ before raising the event, so that
 * listeners find isLoaded() true.
 */
#include "data/spare/MockGEUserDataManager.h"

#include "data/resources/ResourceUserData.h"

namespace game {

void MockGEUserDataManager::load() {
    for (auto& resource : modelManager_->getModels<ResourceModel>())
        GEUserData::create(Type::of<ResourceUserData>(), *resource);
    isLoaded_ = true;
    GEUserDataManagerLoadingEventArgs news;
    news.state = LoadingState::complete;
    loadingEventHandler.raise(news);
}

}
