/*
 * Shows how much of one kind is collected and animates its change into a product. updateView()
 * sets the state at once; convert() counts from the number last shown to the new one while the
 * product jumps, then calls updateView() for the exact end.
 */
#include "live/events/collect/CollectEventElementConverter.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(CollectEventElementConverter) {
    d.base<Scriptlet>();
    d.field("progressText", &CollectEventElementConverter::progressText);
    d.field("fullColour", &CollectEventElementConverter::fullColour);
    d.field("pile", &CollectEventElementConverter::pile);
    d.field("contents", &CollectEventElementConverter::contents);
    d.field("curve", &CollectEventElementConverter::curve);
    d.field("drop", &CollectEventElementConverter::drop);
    d.field("product", &CollectEventElementConverter::product);
    d.field("convertAmountText", &CollectEventElementConverter::convertAmountText);
    d.field("sound", &CollectEventElementConverter::sound).tag("names", "sounds");
}

void CollectEventElementConverter::onCreate() {
    // Both values are taken before show() changes the colour and convert() moves the product, as
    // they are what to return to.
    colour_ = progressText->colour;
    ground_ = product->localPosition().y;
}

// amount has to be above zero, since both shares divide by it.
void CollectEventElementConverter::show(int collected, int amount) {
    shown_ = collected;
    progressText->text = Text::format("{0} / {1}", collected, amount);
    progressText->colour = collected >= amount ? fullColour : colour_;
    if (contents) contents->fillAmount = curve(std::min(1.f, float(collected) / float(amount)));
    // Something collected shows at least one piece. With 5 pieces and an amount of 40, 1 gives 0
    // and is raised to 1, 20 gives 2, and 50 gives 6 and is cut to 5.
    int all = int(pile.size()), seen = collected ? std::clamp(collected * all / amount, 1, all) : 0;
    for (int i = 0; i < all; ++i) pile[size_t(i)]->setActive(i < seen);
}

void CollectEventElementConverter::updateView(const CollectedElementInfo& data) {
    product->setActive(false);
    show(data.collected, data.amount);
}

Steplet CollectEventElementConverter::convert(int amount, const CollectedElementInfo& data) {
    constexpr double seconds = 0.7;
    convertAmountText->text = Text::format("x{0}", amount);
    product->setActive(true);
    Tween::scale(product, 1, seconds / 2).from(0.3f).ease(Ease::OutBack).realTime();
    Tween::moveLocalY(product, ground_ + 90, seconds / 2).from(ground_).ease(Ease::OutQuad).realTime();
    AudioManager::instance()->soundController().play(sound);
    // show() overwrites shown_ during the count, but the start was already passed by value.
    Tween::value(node(), float(shown_), float(data.collected), seconds,
                 {this, [this, all = data.amount](float now) { show(int(now), all); }})
        .realTime();
    // Waits one second in all, 0.7 for the count and 0.3 more, before updateView() hides the
    // product.
    co_yield RealSeconds{seconds + 0.3};
    updateView(data);
}

}
