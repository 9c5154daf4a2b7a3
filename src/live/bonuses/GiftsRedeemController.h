// A box that washes ashore every few hours, at the side of the island. It waits until it is opened.
//
//   "gifts": {"availableFromLevel": 24, "cooldown": 28800, "rewards": ["gift_gold", "gift_hammer", "gift_gold"]}
//
// The rewards are products. Each but the last one may be drawn.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/base/Steplet.h"
#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

class GiftsRedeemController : public Scriptlet {
public:
    static constexpr const char* lastKey = "giftLastRedeedTime"; // UTC

    Ref<BaseLobbyIcon> iconBlueprint;
    std::string giftPopupName;

    static bool isReady(); // there is one to open
    void openGiftPopup();
    void open(); // also when it isn't time

    void onStart() override { startSteplet(work()); }
    static void describe(Describe<GiftsRedeemController>&);

private:
    Steplet work();
    void updateIcon();
    static std::vector<std::shared_ptr<ProductModel>> rewards(); // that may be drawn
    static UDModifications redeemGift();

    static inline std::set<std::string> unknownRewards_; // that were told to the log
};

}
