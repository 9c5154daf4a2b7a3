/*
 * Fills a hidden node with the views of a product, then shows it while the lid flies off. Call
 * fill() before open(), as open() only moves what is there already.
 */
#include "goods/views/GiftBox.h"

#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(GiftBox) {
    d.base<Scriptlet>();
    d.field("box", &GiftBox::box);
    d.field("lid", &GiftBox::lid);
    d.field("gifts", &GiftBox::gifts);
}

void GiftBox::onCreate() { gifts->node()->setActive(false); }

void GiftBox::fill(const std::shared_ptr<ProductModel>& product) {
    for (auto& view : std::exchange(inside_, {})) destroy(view->node());
    inside_ = gifts->buildProductRewardView(product);
}

void GiftBox::open(double seconds) {
    Tween::moveLocal(lid, lid->localPosition() + Vec3(150, 190, 0), seconds).ease(Ease::OutQuad).realTime();
    Tween::rotateLocal(lid, {0, 0, -70}, seconds).realTime();
    // The lid fades in the second half only: with seconds = 1 it starts at 0.5 and is gone at 1.
    Tween::alpha(lid, 0, seconds / 2).delay(seconds / 2).realTime();
    auto things = gifts->node();
    things->setActive(true);
    // Place and size at rest are where the tweens end, so they are read before these start.
    Vec3 place = things->localPosition();
    float size = things->localScale().x;
    Tween::moveLocal(things, place, seconds).from(place - Vec3(0, 100, 0)).ease(Ease::OutBack).realTime();
    Tween::scale(things, size, seconds).from(0.2f).ease(Ease::OutBack).realTime();
    AudioManager::instance()->soundController().play("multicolorFullyCharged");
}

}
