#include "goods/claims/PlayerWallet.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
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

bool PlayerWallet::giveOnce(const std::string& resource, int amount, const std::string& mark) {
    auto data = of(resource);
    if (!data) return false;
    ProductModel gift(0, mark);
    gift.setModifications(Gift::of(*data, amount, mark));
    return Claims::pay(gift, {.id = mark});
}

void PlayerWallet::apply(const UDModifications& modifications) {
    if (auto player = Player::data()) player->applyUDModifications(modifications);
}

bool PlayerWallet::pay(const std::string& resource, int price) {
    auto data = of(resource);
    return data && Player::data()->pay(data->createModificationByValue(-price), {});
}

void PlayerWallet::whenSaved(Action<> done) {
    if (auto player = Player::data())
        player->whenSaved(std::move(done));
    else
        done();
}

}
