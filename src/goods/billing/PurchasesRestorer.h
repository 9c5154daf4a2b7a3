// On a button that brings back what was bought for ever, on this device or another one.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PurchasesRestorer : public Scriptlet {
public:
    void restorePurchases();
    static void describe(Describe<PurchasesRestorer>&);
};

}
