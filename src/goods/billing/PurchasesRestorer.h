// On a button that brings back what was bought for ever, on this device or another one: its window closes if it sells what is
// owned then, and otherwise a word tells how it went.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PurchasesRestorer : public Scriptlet {
public:
    static constexpr double patience = 10; // seconds

    std::string product; // that the window sells

    void restorePurchases();
    static void describe(Describe<PurchasesRestorer>&);

private:
    Steplet restore();
    static void say(const std::string& text);
};

}
