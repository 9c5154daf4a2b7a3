#include "goods/claims/PlayerWallet.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/Gift.h"

namespace game {

std::shared_ptr<ResourceUserData> PlayerWallet::of(const std::string& resource) {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    auto model = models ? models->getModel<ResourceModel>(resource) : nullptr;
    return model ? model->resourceUserData() : nullptr;
}

bool PlayerWallet::hasLife() {
    auto life = of("life");
    return !life || life->isInfinited() || life->balance() > 0;
}

void PlayerWallet::add(const std::string& resource, int amount) {
    if (auto data = of(resource)) apply(data->createModificationByValue(amount));
}

bool PlayerWallet::wasGiven(const std::string& mark) {
    auto prefs = D::i<IPersistentPrefs>();
    return !prefs || !prefs->isReady() || prefs->getInt(mark, 0);
}

bool PlayerWallet::giveOnce(const std::string& resource, int amount, const std::string& mark) {
    auto data = of(resource);
    if (!data || wasGiven(mark)) return false;
    auto changes = Gift::of(*data, amount, mark);
    changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
        mark, PersistentPrefUserData::dataFieldName, "1"));
    apply(changes);
    return true;
}

void PlayerWallet::apply(const UDModifications& modifications) {
    auto manager = D::i<AbstractGEManager>();
    if (manager && manager->getUserDataManager())
        manager->getUserDataManager()->applyUDModifications(modifications);
}

bool PlayerWallet::pay(const std::string& resource, int price) {
    auto data = of(resource);
    return data &&
           D::i<AbstractGEManager>()->getUserDataManager()->pay(data->createModificationByValue(-price), {});
}

void PlayerWallet::whenSaved(Action<> done) {
    auto manager = D::i<AbstractGEManager>();
    if (manager && manager->getUserDataManager())
        manager->getUserDataManager()->whenSaved(std::move(done));
    else
        done();
}

}
