/*
 * Finds a resource of the player by name and changes it through the user data manager, and every
 * step copes with a manager that isn't there.
 */
#include "presentation/popups/PlayerWallet.h"

#include "core/registry/ComponentProvider.h"

namespace game {

std::shared_ptr<ResourceUserData> PlayerWallet::of(const std::string& resource) {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    auto model = models ? models->getModel<ResourceModel>(resource) : nullptr;
    return model ? model->resourceUserData() : nullptr;
}

bool PlayerWallet::hasLife() {
    // A life resource that isn't found counts as having a life, so nobody is kept from playing by
    // it. An endless one counts even at 0.
    auto life = of("life");
    return !life || life->isInfinited() || life->value() > 0;
}

void PlayerWallet::add(const std::string& resource, int amount) {
    if (auto data = of(resource)) apply(data->createModificationByValue(amount));
}

void PlayerWallet::apply(const UDModifications& modifications) {
    auto manager = D::i<AbstractGEManager>();
    if (manager && manager->getUserDataManager())
        manager->getUserDataManager()->applyUDModifications(modifications);
}

void PlayerWallet::whenSaved(Action<> done) {
    auto manager = D::i<AbstractGEManager>();
    if (manager && manager->getUserDataManager())
        manager->getUserDataManager()->whenSaved(std::move(done));
    else
        done();
}

}
