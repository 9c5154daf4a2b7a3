// A bar that leads to a reward; blueprints find it by its own name.
#pragma once

#include "ui/widgets/ProgressBarController.h"

namespace game {

class RewardProgressBarController : public ProgressBarController {
public:
    static void describe(Describe<RewardProgressBarController>&);
};

}
