#include "live/bonuses/DoubleGiftAdvertisementAction.h"

#include "goods/claims/Claims.h"

namespace game {

DESCRIBE(DoubleGiftAdvertisementAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("popup", &DoubleGiftAdvertisementAction::popup);
}

Action<> DoubleGiftAdvertisementAction::payment() {
    return [gift = popup->product()->asGift()] { Claims::pay(*gift); };
}

}
