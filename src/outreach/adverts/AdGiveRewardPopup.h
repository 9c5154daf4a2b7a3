// Offers gold for a film, once in a while. What was paid for it flies, and the window and its icon go.
#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

class AdGiveRewardPopup : public VexelUIPopup {
public:
    void giveReward();
    static void describe(Describe<AdGiveRewardPopup>&);
};

}
