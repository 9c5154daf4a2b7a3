/*
 * Draws one visitor's card and follows the stock. customize builds the card and fills things_;
 * updateView then marks what the stock covers, and getsNow tells which pictures would be newly
 * covered. Both take pieces out of the map they are given, so one map passed from card to card is
 * shared out in the order of the calls. complete plays the serving, leave removes the card.
 */
#include "live/events/collect/CollectEventOrderView.h"

#include "core/registry/ComponentProvider.h"
#include "engine/ui/UiRect.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(ViewOrderPair) {
    d.field("view", &ViewOrderPair::view);
    d.field("picture", &ViewOrderPair::picture);
}
DESCRIBE(CollectEventOrderView) {
    d.base<Scriptlet>();
    d.field("face", &CollectEventOrderView::face);
    d.field("faces", &CollectEventOrderView::faces);
    d.field("thing", &CollectEventOrderView::thing);
    d.field("tick", &CollectEventOrderView::tick);
    d.field("juiceViews", &CollectEventOrderView::juiceViews);
    d.field("priceText", &CollectEventOrderView::priceText);
    d.field("clock", &CollectEventOrderView::clock);
    d.field("timerView", &CollectEventOrderView::timerView);
    d.field("readyObjects", &CollectEventOrderView::readyObjects);
}

void CollectEventOrderView::customize(std::shared_ptr<CollectEventOrder> order,
                                      const CollectSinglePlayerEvent& event,
                                      const std::vector<Ref<CollectEventOrderView>>& others) {
    order_ = std::move(order);
    // Tries each face once, from the stored index on, until one isn't here yet. With 5 faces and
    // index 7 it begins at 7 % 5 = 2, then come 3, 4, 0 and 1. If all are here, the last one tried
    // stays. The order keeps the chosen index, so the same face is tried first the next time.
    size_t first = size_t(order_->avatarRandomIndex);
    for (size_t i = 0; i < faces.size(); ++i) {
        order_->avatarRandomIndex = int((first + i) % faces.size());
        visitor_ = faces[size_t(order_->avatarRandomIndex)];
        if (!std::ranges::count(others, visitor_, [](auto& other) { return other->visitor_; })) break;
    }
    D::i<UserAvatarContainer>()->createView(visitor_, face);
    constexpr std::array sizes{84.f, 68.f, 52.f, 42.f}, steps{0.f, 70.f, 47.f, 35.f};
    size_t many = std::min(order_->data.size(), sizes.size()) - 1;
    // Centres the row: three things have steps of 47 and stand at -47, 0 and 47. From four things
    // on the size stays 42 and the step 35.
    float place = -steps[many] * float(order_->data.size() - 1) / 2;
    int price = 0;
    for (char letter : order_->data) {
        auto element = event.findByLetter(letter);
        if (!element) continue;
        price += element->price;
        auto one = instantiate(thing, thing->parent());
        auto picture = std::ranges::find(juiceViews, element->view, &ViewOrderPair::view);
        if (picture != juiceViews.end()) one->get<Image>()->sprite = picture->picture;
        auto rect = one->get<UiRect>();
        rect->setAnchoredPosition({place, 0});
        rect->setSizeDelta({sizes[many], sizes[many]});
        one->setActive(true);
        place += steps[many];
        things_.push_back({element->view, one, false});
    }
    priceText->text = Text::toText(price);
    clock->setActive(order_->isTimed());
    if (order_->isTimed()) timerView->init(order_->timer);
}

static void pop(const Ref<SceneNode>& node) {
    Tween::scale(node, 1, 0.25).from(0.2f).ease(Ease::OutBack).realTime();
}

void CollectEventOrderView::updateView(std::map<std::string, int>& stock) {
    for (auto& thing : things_) {
        // Each thing takes a piece of its own: with a single piece for r in stock, the first r of
        // rrg is there and the second isn't.
        thing.isThere = stock[thing.view] > 0;
        if (thing.isThere) --stock[thing.view];
    }
    showThings();
}

// Of an order that nothing is there for yet, nothing is pale.
void CollectEventOrderView::showThings() {
    constexpr float pale = 0.45f;
    bool isAnyThere = std::ranges::count(things_, true, &Thing::isThere);
    for (auto& thing : things_)
        thing.picture->get<Image>()->colour.a = thing.isThere || !isAnyThere ? 1 : pale;
    bool isReady = !std::ranges::count(things_, false, &Thing::isThere);
    // The tick pops only when it turns on, not at every refresh.
    if (isReady && !tick->isActive()) pop(tick);
    tick->setActive(isReady);
    readyObjects.setStatus(isAnyThere);
}

std::vector<std::pair<std::string, Ref<SceneNode>>> CollectEventOrderView::getsNow(
    std::map<std::string, int>& stock) const {
    std::vector<std::pair<std::string, Ref<SceneNode>>> things;
    for (auto& thing : things_) {
        if (stock[thing.view] <= 0) continue;
        // Taken before the check below, because things that are shown as there already use up
        // their pieces too.
        --stock[thing.view];
        if (!thing.isThere) things.emplace_back(thing.view, thing.picture);
    }
    return things;
}

Steplet CollectEventOrderView::complete() {
    constexpr double pause = 0.15;
    for (auto& thing : things_) {
        // What is there already is passed over without a pause; the others appear one by one.
        if (std::exchange(thing.isThere, true)) continue;
        pop(thing.picture);
        showThings();
        co_yield RealSeconds{pause};
    }
    Tween::scale(face, 1, 0.4).from(1.25f).ease(Ease::OutBack).realTime();
    AudioManager::instance()->soundController().play("AcceptButtonClick");
    co_yield RealSeconds{0.3};
}

void CollectEventOrderView::leave() {
    constexpr double seconds = 0.3;
    Tween::alpha(node(), 0, seconds).realTime();
    // Fade and move last equally long, so the card has faded out when it is destroyed.
    Tween::moveLocalY(node(), node()->localPosition().y + 40, seconds).realTime().onComplete([own = node()] {
        destroy(own);
    });
}

}
