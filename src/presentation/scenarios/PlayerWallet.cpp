#include "presentation/scenarios/PlayerWallet.h"

#include "core/registry/ComponentProvider.h"

namespace game {

std::shared_ptr<ResourceUserData> PlayerWallet::Of(const std::string& resource) {
    auto manager = D::I<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    auto model = models ? models->getModel<ResourceModel>(resource) : nullptr;
    return model ? model->ResourceUserData() : nullptr;
}

int PlayerWallet::Amount(const std::string& resource) {
    auto data = Of(resource);
    return data ? data->Value() : 0;
}

bool PlayerWallet::HasLife() {
    auto life = Of("life");
    return !life || life->IsInfinited() || life->Value() > 0;
}

std::string PlayerWallet::NextLifeIn() {
    auto life = Of("life");
    if (!life || !life->IsRegenerationRequired()) return "";
    int seconds = std::max(0, life->TimeToRestore());
    return std::to_string(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + std::to_string(seconds % 60);
}

void PlayerWallet::Add(const std::string& resource, int amount) {
    if (auto data = Of(resource)) Apply(data->CreateModificationByValue(amount));
}

bool PlayerWallet::Pay(const std::string& resource, int amount) {
    if (Amount(resource) < amount) return false;
    Add(resource, -amount);
    return true;
}

void PlayerWallet::Apply(const UDModifications& modifications) {
    auto manager = D::I<AbstractGEManager>();
    if (manager && manager->getUserDataManager())
        manager->getUserDataManager()->applayUDModifications(modifications);
}

}
