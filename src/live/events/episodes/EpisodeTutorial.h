// A sentence in the window of a feast, once its time has come.
#pragma once

#include "live/events/framework/ClickableSceneNodeTutorial.h"

namespace game {

class EpisodeTutorial : public ClickableSceneNodeTutorial {
public:
    enum class When { AtOnce, AfterLoss, Full, Waiting };
    When when{};

    bool needToShowTutorial() const override;
    static void describe(Describe<EpisodeTutorial>&);
};

}
