// The sky with its finish line. Who doesn't take part yet finds a button for that in it.
#pragma once

#include "live/events/skyrace/SkyRaceBaseViewController.h"

namespace game {

class SkyRaceViewController : public SkyRaceBaseViewController {
public:
    Ref<SceneNode> finishLine;                     // who has arrived flies before it
    Ref<SceneNode> defaultView, acceptedEventView; // before, and in the race
    std::vector<Ref<SceneNode>> chests;            // by place, until somebody has them
    Ref<Button> defaultButton, acceptEventButton;  // opens the race; joins it first

    void setSibling(const Ref<SceneNode>& row) override;

    void onEnable() override;
    static void describe(Describe<SkyRaceViewController>&);

private:
    void switchView(bool isAccepted);
    void onChestArrived(int place) { chests[size_t(place)]->setActive(false); }
    void buttonClick();
    void acceptEventClick();
};

}
