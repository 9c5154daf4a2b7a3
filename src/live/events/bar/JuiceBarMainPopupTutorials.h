// The lessons in the window of the juice bar.
#pragma once

#include "live/events/framework/AccentSceneNodeTutorial.h"

namespace game {

// A guest can be served with what was brought.
class JuiceBarMainPopupTutorial2 : public AccentTutorialWithDifferentButtons {
public:
    bool needToShowTutorial() const override;
    static void describe(Describe<JuiceBarMainPopupTutorial2>&);
};

// Nobody can be served, though there is juice: it is another one that they want.
class JuiceBarMainPopupTutorial3 : public AccentTutorialWithDifferentButtons {
public:
    bool needToShowTutorial() const override;
    static void describe(Describe<JuiceBarMainPopupTutorial3>&);
};

}
