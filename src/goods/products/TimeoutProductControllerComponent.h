// Frees a player whose purchase gets no answer, also when another window lies over the button by then. What comes later is
// theirs all the same. As long as the store's own window is open they may take their time.
#pragma once

#include "engine/base/Steplet.h"
#include "goods/products/ProductControllerComponent.h"

namespace game {

class TimeoutProductControllerComponent : public ProductControllerComponent {
public:
    double times = 10; // seconds

    static void describe(Describe<TimeoutProductControllerComponent>&);

protected:
    void purchasingBegan(Sender) override;
    void purchasingCompleted(Sender) override { waiting_.stop(); }
    void purchasingFailed(Sender) override { waiting_.stop(); }
    void purchasingCanceled(Sender) override { waiting_.stop(); }

private:
    Steplet wait();

    Steplet waiting_;
};

}
