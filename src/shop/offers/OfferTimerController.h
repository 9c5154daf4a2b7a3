// On the button of a sale: it counts down, opens the sale's window, and goes with the sale.
#pragma once

#include "core/steplets/PersistentNotScriptletTimer.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Label.h"

namespace game {

class OfferTimerController : public Scriptlet {
public:
    Ref<Label> timerLabel;
    Ref<SceneNode> saleObject;
    std::string timerName; // of the PersistentNotScriptletTimer
    std::string offerPref; // 1 ends the sale
    std::string salePopup = "Offers/FoundTreasure/OfferFoundTreasure";

    void onClick();
    virtual std::string showTime() const; // "59:59"

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<OfferTimerController>&);

private:
    bool isOver() const;
    void onPopupClose();
    void hide() const;

    std::shared_ptr<PersistentNotScriptletTimer> timer_;
};

}
