// A step that lifts its things out of the window and over itself, so that they stand out of what it covers. At its end each
// is back in its place.
#pragma once

#include "live/events/framework/ClickableSceneNodeTutorial.h"

namespace game {

class AccentSceneNodeTutorial : public ClickableSceneNodeTutorial {
public:
    AccentSceneNodeTutorial() { turnOffObjects = false; }

    void completeTutorial() override;
    static void describe(Describe<AccentSceneNodeTutorial>&);

protected:
    void startTutorial() override;

private:
    struct Place {
        Ref<SceneNode> object, parent;
        int siblingIndex;
    };
    std::vector<Place> lifted_; // the last one of the list first
};

// The things are only seen; a tap on one of the buttons ends it, or without any a tap anywhere.
class AccentTutorialWithDifferentButtons : public AccentSceneNodeTutorial {
public:
    std::vector<Ref<SceneNode>> buttonObjects;

    static void describe(Describe<AccentTutorialWithDifferentButtons>&);

protected:
    const std::vector<Ref<SceneNode>>& buttons() const override { return buttonObjects; }
};

}
