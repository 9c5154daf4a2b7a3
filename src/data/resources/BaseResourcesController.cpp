/*
 * Finds resources by name through the manager and turns changes of amount into modifications for
 * the user data manager, which applies them. It also owns the resource timers: init() subscribes
 * to the user data manager, and each completed load replaces all timers and then raises
 * onTimersChanged.
 */
#include "data/resources/BaseResourcesController.h"

namespace game {

void BaseResourcesController::init() {
    geManager_->setUserDataManagerEventHandler.add({this, &BaseResourcesController::subscribe});
    subscribe(geManager_->getUserDataManager());
}

void BaseResourcesController::subscribe(const std::shared_ptr<AbstractGEUserDataManager>& udManager) {
    udManager->loadingEventHandler.add({this, [this](const GEUserDataManagerLoadingEventArgs& args) {
                                            if (args.state == LoadingState::complete) updateResourceTimers();
                                        }});
    // If the data is loaded already, the timers can't wait for the next completed load, so they
    // are built at once.
    if (udManager->isLoaded()) updateResourceTimers();
}

void BaseResourcesController::updateResourceTimers() {
    // The old timers must be ended before they are dropped. Until then their handlers are
    // subscribed to the user data and would apply growth beside the new ones.
    for (auto& timer : resourceTimers_) timer->endCount();
    resourceTimers_.clear();
    auto udManager = geManager_->getUserDataManager();
    for (auto& resource : geManager_->getModelManager()->getModels<ResourceModel>()) {
        auto userData = resource->resourceUserData();
        // A resource without user data gets no timer, so getTimer() returns null for it.
        if (!userData) continue;
        resourceTimers_.push_back(std::make_shared<ResourceTimer>(udManager, userData));
        resourceTimers_.back()->beginCount();
    }
    onTimersChanged.raise();
}

std::shared_ptr<ResourceModel> BaseResourcesController::getResourceByName(const std::string& name) const {
    return geManager_->getModelManager()->getModel<ResourceModel>(name);
}

std::shared_ptr<ResourceUserData> BaseResourcesController::getResourceUserData(
    const std::string& name) const {
    auto resource = getResourceByName(name);
    return resource ? resource->resourceUserData() : nullptr;
}

// The result tells whether the name is known, not whether the amount moved. A negative delta takes
// away.
bool BaseResourcesController::increaseResourceValue(const std::string& name, int delta) {
    auto userData = getResourceUserData(name);
    if (userData) applyModifications(userData->createModificationByValue(delta));
    return userData != nullptr;
}

bool BaseResourcesController::setResourceValue(const std::string& name, int value) {
    auto userData = getResourceUserData(name);
    // The target becomes a difference: with a balance of 30 and a value of 100, 70 is added.
    return userData && increaseResourceValue(name, value - userData->balance());
}

void BaseResourcesController::applyModifications(const UDModifications& modifications) {
    geManager_->getUserDataManager()->applyUDModifications(modifications);
}

bool BaseResourcesController::isSkillAvailable(const std::string& name) const {
    auto one = availability_.find(name);
    // A name without an override is available.
    return one == availability_.end() || one->second;
}

std::shared_ptr<ResourceTimer> BaseResourcesController::getTimer(const std::string& resourceName) const {
    auto timer = std::ranges::find_if(resourceTimers_, [&](auto& one) {
        return one->resourceUserData()->resource()->name() == resourceName;
    });
    return timer == resourceTimers_.end() ? nullptr : *timer;
}

}
