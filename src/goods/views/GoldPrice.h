// On the label of a price in gold: red where the player has too little. Its button leads to the shop then.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "engine/base/Colour.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GoldPrice : public Scriptlet {
public:
    Colour letters{0.816f, 0.125f, 0.235f}, rim{1, 0.98f, 0.94f}; // in place of the label's own

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<GoldPrice>&);

private:
    std::shared_ptr<ResourceUserData> gold_;
    bool isTooMuch_ = false;
};

}
