#include "goods/adverts/AdvertisementWatchCompleteAction.h"

#include "goods/claims/Claims.h"

namespace game {

DESCRIBE(AdvertisementWatchCompleteAction) { d.base<Scriptlet>(); }

Action<> AdvertisementWatchCompleteAction::paymentOf(UDModifications goods) {
    auto gift = std::make_shared<ProductModel>(-1, "film");
    gift->setModifications(std::move(goods));
    return [gift] { Claims::pay(*gift, {.mayWait = false}); };
}

}
