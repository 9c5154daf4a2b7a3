#include "presentation/popups/FreeBoosterPopup.h"

#include "core/eventbus/GameEvents.h"
#include "engine/motion/Tween.h"
#include "goods/claims/PlayerWallet.h"
#include "presentation/Events.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(FreeBoosterPopup) {
    d.base<VexelUIPopup>();
    d.field("resourceViewFactoryMap", &FreeBoosterPopup::resourceViewFactoryMap);
    d.field("box", &FreeBoosterPopup::box);
    d.field("lid", &FreeBoosterPopup::lid);
    d.call("OnGetButtonClick", &FreeBoosterPopup::onCloseButton);
}

void FreeBoosterPopup::initPopup(const std::string& resource, int amount, const std::string& mark) {
    resource_ = resource;
    amount_ = amount;
    mark_ = mark;
    auto gift = std::make_shared<ProductModel>(-1, resource);
    gift->setModifications({UDModification::createUDModification<ResourceModel>(
        resource, ResourceUserData::valueFieldName, {.delta = amount})});
    resourceViewFactoryMap->buildProductRewardView(gift);
    resourceViewFactoryMap->node()->setLocalScale({0, 0, 1});
}

void FreeBoosterPopup::onPopupAppeared() {
    VexelUIPopup::onPopupAppeared();
    startSteplet(open());
}

// Something wants to get out; then the lid flies off.
Steplet FreeBoosterPopup::open() {
    for (double side : {1, -1}) {
        Tween::rotateLocal(box, {0, 0, float(7 * side)}, 0.07).ease(Ease::OutQuad).pingPong(1).realTime();
        co_yield RealSeconds{0.16};
    }
    Tween::scaleY(box, 0.82f, 0.1).ease(Ease::OutQuad).pingPong(1).realTime();
    co_yield RealSeconds{0.12};
    openLid();
}

void FreeBoosterPopup::openLid() {
    constexpr double seconds = 0.45;
    Vec3 home = lid->localPosition();
    Tween::moveLocal(lid, home + Vec3(150, 190, 0), seconds).ease(Ease::OutQuad).realTime();
    Tween::rotateLocal(lid, {0, 0, -70}, seconds).realTime();
    Tween::alpha(lid, 0, seconds / 2).delay(seconds / 2).realTime();
    auto gifts = resourceViewFactoryMap->node();
    Vec3 place = gifts->localPosition();
    Tween::moveLocal(gifts, place, seconds).from(place - Vec3(0, 100, 0)).ease(Ease::OutBack).realTime();
    Tween::scale(gifts, 1, seconds).from(0.2f).ease(Ease::OutBack).realTime();
    AudioManager::instance()->soundController().play("multicolorFullyCharged");
}

void FreeBoosterPopup::onHide(PopupState previous, bool isSilent) {
    if (PlayerWallet::giveOnce(resource_, amount_, mark_)) notify(FreeBoosterTaken(resource_, amount_));
    VexelUIPopup::onHide(previous, isSilent);
}

}
