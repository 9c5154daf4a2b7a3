#include "live/events/battlepass/BattlePassPopupRewardView.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Shadow.h"
#include "engine/ui/UiRect.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(BattlePassPopupRewardView) {
    using V = BattlePassPopupRewardView;
    d.base<Scriptlet>();
    d.field("factory", &V::factory);
    d.field("rewardViewContainer", &V::rewardViewContainer);
    d.field("several", &V::several);
    d.field("receiveRewardButton", &V::receiveRewardButton);
    d.field("takeButton", &V::takeButton);
    d.field("chestsProvider", &V::chestsProvider);
    d.field("ready", &V::ready);
    d.field("received", &V::received);
    d.field("locked", &V::locked);
    d.field("letters", &V::letters);
    d.field("areLettersRimmed", &V::areLettersRimmed);
}

void BattlePassPopupRewardView::init(const std::shared_ptr<ProductModel>& product, int stop, bool isGold) {
    product_ = product;
    if (chestsProvider && chestsProvider->checkChestNecessity(stop, isGold)) return;
    auto goods = product->modifications();
    several->setActive(goods.size() > 1);
    if (goods.size() != 1) return;
    auto made = factory->buildModificationView(*goods[0], rewardViewContainer);
    auto view = made.as<VexelUIResourceView>();
    if (!view) return;
    constexpr float letterSize = 25;
    view->node()->setActive(true);
    view->node()->setLocalPosition({});
    auto owned = PlayerWallet::of(goods[0]->model_name_id);
    bool isPresent = owned && owned->maxValue() == 1; // nobody counts it
    float iconSize = isPresent ? 72 : 50;
    float scale = iconSize / view->icon->get<UiRect>()->size().x;
    view->icon->setLocalScale({scale, scale, 1});
    view->icon->setLocalPosition({0, isPresent ? 0.f : 13.f, 0});
    auto& words = view->countText;
    words->node()->setActive(!isPresent);
    words->size = letterSize;
    words->shrink = true;
    words->align = Align::Centre;
    words->colour = letters;
    words->node()->get<UiRect>()->setSizeDelta({76, 34}); // within the card
    words->node()->setLocalPosition({0, -23, 0});
    if (!areLettersRimmed) return;
    auto rim = words->node()->add<Shadow>();
    rim->colour = {0.54f, 0.32f, 0, 1};
    rim->outline = 3.4f;
}

void BattlePassPopupRewardView::updateView(State state) {
    ready.setStatus(state == State::Ready);
    received.setStatus(state == State::Received);
    locked.setStatus(state == State::Locked);
    if (auto group = rewardViewContainer->get<CanvasGroup>())
        group->alpha = state == State::Received ? 0.55f : 1;
}

}
