#include "live/darkmode/DarkModeRewardBlob.h"

#include "engine/base/Text.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(DarkModeRewardBlob) {
    d.base<Scriptlet>();
    d.field("resourceFactoryBlob", &DarkModeRewardBlob::resourceFactoryBlob);
    d.field("currentStar", &DarkModeRewardBlob::currentStar);
    d.field("blobCursor", &DarkModeRewardBlob::blobCursor);
}

void DarkModeRewardBlob::updateData(const std::shared_ptr<ProductModel>& product, int currentStarQuantity,
                                    int maxStarQuantity) {
    for (auto& thing : things_)
        if (thing) destroy(thing->node());
    if (resourceFactoryBlob) things_ = resourceFactoryBlob->buildProductRewardView(product);
    for (auto& thing : things_) thing->node()->setActive(true);
    if (currentStar) currentStar->text = Text::format("{0}/{1}", currentStarQuantity, maxStarQuantity);
}

void DarkModeRewardBlob::show(Vec3 position, const std::shared_ptr<ProductModel>& product,
                              int currentStarQuantity, int maxStarQuantity) {
    updateData(product, currentStarQuantity, maxStarQuantity);
    Vec3 place = blobCursor->position();
    blobCursor->setPosition({position.x, place.y, place.z});
    node()->setActive(true);
    Tween::scale(node(), 1, 0.25).from(0.5f).ease(Ease::OutBack);
}

}
