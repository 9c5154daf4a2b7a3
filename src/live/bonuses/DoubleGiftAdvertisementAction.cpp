#include "live/bonuses/DoubleGiftAdvertisementAction.h"

namespace game {

DESCRIBE(DoubleGiftAdvertisementAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("popup", &DoubleGiftAdvertisementAction::popup);
}

Action<> DoubleGiftAdvertisementAction::payment() { return paymentOf(popup->product()->modifications()); }

}
