// Writes a message, and below it what becomes of the gold that was bought, if any is left, and of a purchase that the store hasn't
// delivered yet.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "engine/ui/Label.h"

namespace game {

class BoughtGold : public Scriptlet {
public:
    Ref<Label> label;
    std::string message, gold; // texts; the second has a place for the amount
    std::string purchase;      // likewise; none: it comes all the same

    void onStart() override;
    static void describe(Describe<BoughtGold>&);
};

}
