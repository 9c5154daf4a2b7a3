// Frees a player whose purchase gets no answer. What comes later is theirs all the same. As long as the store's own window
// is open they may take their time.
#pragma once

#include "goods/products/ProductControllerComponent.h"

namespace game {

class TimeoutProductControllerComponent : public ProductControllerComponent {
public:
    double times = 10; // seconds

    void onFrame() override;
    static void describe(Describe<TimeoutProductControllerComponent>&);

protected:
    void purchasingBegan(Sender) override { toTimeout_ = times; }
    void purchasingCompleted(Sender) override { toTimeout_.reset(); }
    void purchasingFailed(Sender) override { toTimeout_.reset(); }
    void purchasingCanceled(Sender) override { toTimeout_.reset(); }

private:
    std::optional<double> toTimeout_;
};

}
