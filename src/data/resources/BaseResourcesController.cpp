#include "data/resources/BaseResourcesController.h"

namespace game {

void BaseResourcesController::init() {
    geManager_->setUserDataManagerEventHandler.add({this, &BaseResourcesController::subscribe});
    subscribe(geManager_->getUserDataManager());
}

void BaseResourcesController::subscribe(const std::shared_ptr<AbstractGEUserDataManager>& udManager) {
    udManager->loadingEventHandler.add({this, [this](const GEUserDataManagerLoadingEventArgs& args) {
                                            if (args.state == LoadingState::complete) UpdateResourceTimers();
                                        }});
    if (udManager->IsLoaded()) UpdateResourceTimers();
}

void BaseResourcesController::UpdateResourceTimers() {
    for (auto& timer : resourceTimers_) timer->EndCount();
    resourceTimers_.clear();
    auto udManager = geManager_->getUserDataManager();
    for (auto& resource : geManager_->getModelManager()->getModels<ResourceModel>()) {
        auto userData = resource->ResourceUserData();
        if (!userData) continue;
        if (auto correction = userData->CheckForTimeTravel(); !correction.empty())
            ApplyModifications(correction);
        resourceTimers_.push_back(std::make_shared<ResourceTimer>(udManager, userData));
        resourceTimers_.back()->BeginCount();
    }
    OnTimersChanged.raise();
}

std::shared_ptr<ResourceModel> BaseResourcesController::GetResourceByName(const std::string& name) const {
    return geManager_->getModelManager()->getModel<ResourceModel>(name);
}

std::shared_ptr<ResourceUserData> BaseResourcesController::GetResourceUserData(
    const std::string& name) const {
    auto resource = GetResourceByName(name);
    return resource ? resource->ResourceUserData() : nullptr;
}

bool BaseResourcesController::IncreaseResourceValue(const std::string& name, int delta) {
    auto userData = GetResourceUserData(name);
    if (userData) ApplyModifications(userData->CreateModificationByValue(delta));
    return userData != nullptr;
}

bool BaseResourcesController::SetResourceValue(const std::string& name, int value) {
    auto userData = GetResourceUserData(name);
    return userData && IncreaseResourceValue(name, value - userData->Value());
}

void BaseResourcesController::ApplyModifications(const UDModifications& modifications) {
    geManager_->getUserDataManager()->applayUDModifications(modifications);
}

bool BaseResourcesController::IsSkillAvailable(const std::string& name) const {
    auto one = availability_.find(name);
    return one == availability_.end() || one->second;
}

std::shared_ptr<ResourceTimer> BaseResourcesController::GetTimer(const std::string& resourceName) const {
    auto timer = std::ranges::find_if(resourceTimers_, [&](auto& one) {
        return one->ResourceUserData()->Resource()->Name() == resourceName;
    });
    return timer == resourceTimers_.end() ? nullptr : *timer;
}

}
