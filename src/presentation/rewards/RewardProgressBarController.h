#pragma once

#include "ui/widgets/ProgressBarController.h"

namespace game {

// A bar that leads to a reward; blueprints find it by its own name.
class RewardProgressBarController : public ProgressBarController {
public:
    static void describe(Describe<RewardProgressBarController>&);
};

}
