/*
 * Wraps goods in a product that the returned action owns together with the mark, so the reward can
 * be paid without the scene.
 */
#include "goods/adverts/AdvertisementWatchCompleteAction.h"

#include "goods/claims/Claims.h"

namespace game {

DESCRIBE(AdvertisementWatchCompleteAction) { d.base<Scriptlet>(); }

Action<> AdvertisementWatchCompleteAction::paymentOf(UDModifications goods, const std::string& mark) {
    auto gift = std::make_shared<ProductModel>(-1, "film");
    gift->setModifications(std::move(goods));
    return [gift, mark] { Claims::pay(*gift, {.mark = mark, .mayWait = false}); };
}

}
