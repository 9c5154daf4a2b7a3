/*
 * Reaches the player's resources through the registered game manager and answers a missing link on
 * the way, be it manager, models or model, with null or with doing nothing. Add lets the resource
 * build its own changes and passes them to Apply, which hands them to the user data manager.
 */
#include "presentation/scenarios/PlayerWallet.h"

#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"

namespace game {

std::shared_ptr<ResourceUserData> PlayerWallet::Of(const std::string& resource) {
    auto manager = D::I<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    auto model = models ? models->getModel<ResourceModel>(resource) : nullptr;
    return model ? model->ResourceUserData() : nullptr;
}

bool PlayerWallet::HasLife() {
    auto life = Of("life");
    // Without data the player counts as having a life.
    return !life || life->IsInfinited() || life->Value() > 0;
}

void PlayerWallet::Add(const std::string& resource, int amount) {
    if (auto data = Of(resource)) Apply(data->CreateModificationByValue(amount));
}

void PlayerWallet::Apply(const UDModifications& modifications) {
    auto manager = D::I<AbstractGEManager>();
    if (manager && manager->getUserDataManager())
        manager->getUserDataManager()->applayUDModifications(modifications);
}

void PlayerWallet::Notify(const char* event, const char* item, const std::string& resource, int amount) {
    auto events = D::I<GameEventManager>();
    if (!events) return;
    auto args = std::make_shared<GameEventsArgs>();
    args->SetArg("Type", "ResourceEvent");
    // The sign goes into flowType and the amount is sent without it: -1 becomes a sink of 1, while
    // 0 counts as a source.
    args->SetArg("flowType", amount < 0 ? "sink" : "source");
    args->SetArg("resourceCurrency", resource);
    args->SetArg("amount", std::abs(amount));
    args->SetArg("itemId", item);
    events->Notify(event, args);
}

}
