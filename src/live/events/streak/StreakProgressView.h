// Shows how many levels were won in a row: a node for each number, from none on.
#pragma once

#include "live/events/streak/StreakEvent.h"

namespace game {

class StreakProgressView : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> progressView;
    std::vector<Ref<SceneNode>> otherwise; // in place of those that aren't shown
    bool pickOne = false;                  // only that of the number itself

    void onStart() override;
    static void describe(Describe<StreakProgressView>&);
};

}
