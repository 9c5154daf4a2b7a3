// Puts the ticket of the voyage among the packs of the shop, in place of the first one. Who has bought something before sees it
// every other time; anybody else once on the first day, and from the next day on each time. Once the ticket is there the shop
// closes onto the place that it came from.
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "shop/RuxaShopScrollPopup.h"

namespace game {

class BattlePassEventShopDecorator : public Scriptlet {
public:
    static constexpr const char *lastShowedShopKey = "battle_passLastShowedShop",
                                *showCounterKey = "battle_passShopCounter";
    static constexpr std::chrono::days quietEnd{
        3}; // at the end of a voyage nothing offers the ticket by itself

    PathAndBundleNamePair card;
    std::string ticketPopupName;

    void onStart() override;
    void onGetButtonClick();
    static void describe(Describe<BattlePassEventShopDecorator>&);

private:
    bool isDue() const;
    Steplet show();
    void onMoreOffers(Ref<SceneNode> list);
    void onResumed(Ref<Popup>);

    Ref<BattlePassEvent> battlePass_;
    Ref<RuxaShopScrollPopup> shop_;
    Ref<SceneNode> card_, displaced_;
};

}
