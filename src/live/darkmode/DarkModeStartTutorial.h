// On the island: all is dark but the icon that leads to the sky, and a hand points at it. It waits until no window is open. Who
// goes another way sees it again in the next visit.
#pragma once

#include "live/events/framework/ClickableSceneNodeTutorial.h"
#include "lobby/scenarios/HintMask.h"

namespace game {

class DarkModeStartTutorial : public AbstractLobbyTutorial {
public:
    Ref<ClickableSceneNodeTutorial> tutorial; // lies over the icon, and takes the touch
    Ref<HintMask> darkness;

    void pointAt(Ref<SceneNode> icon) { icon_ = std::move(icon); }
    bool isTutorialCompleted() const override { return !tutorial->needToShowTutorial(); }

    void onLateFrame() override;
    static void describe(Describe<DarkModeStartTutorial>&);

protected:
    void startTutorial() override;
    void markTutorialAsCompleted(bool) override {} // its inner one remembers it

private:
    Steplet showTutorialSteplet();
    void follow();

    Ref<SceneNode> icon_;
};

}
