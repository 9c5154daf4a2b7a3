/*
 * Sizes the bubble to the goods it lists, moves its pointer to the reward and pops it up.
 */
#include "live/darkmode/DarkModeRewardBlob.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(DarkModeRewardBlob) {
    d.base<Scriptlet>();
    d.field("goods", &DarkModeRewardBlob::goods);
    d.field("body", &DarkModeRewardBlob::body);
    d.field("blobCursor", &DarkModeRewardBlob::blobCursor);
}

void DarkModeRewardBlob::show(Vec3 position, const ProductModel& product) {
    constexpr float margin = 30;
    node()->setActive(true); // only what is seen has its size
    // A row 200 wide gives a body of 260.
    body->setSizeDelta({goods->show(product.modifications()) + 2 * margin, body->sizeDelta().y});
    Vec3 place = blobCursor->position();
    // Only x follows the reward; height and depth stay as laid out.
    blobCursor->setPosition({position.x, place.y, place.z});
    Tween::scale(node(), 1, 0.25).from(0.5f).ease(Ease::OutBack);
}

}
