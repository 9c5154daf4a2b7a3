// Beside empty hearts: asks friends for lives. Where some wait already, it leads to them. It is there from a level on, and for who
// is logged in to a social network.
#pragma once

#include "engine/ui/Label.h"
#include "social/windows/AskForLivesButton.h"

namespace game {

class AskFriendsButton : public AskForLivesButton {
public:
    static constexpr double lookAgain = 20; // seconds, into the letter box

    int fromLevel = 21;
    Ref<SceneNode> button, badge;
    Ref<Label> caption, count;

    void click() override;
    void onEnable() override; // also when a window that lay over it has closed
    static void describe(Describe<AskFriendsButton>&);

private:
    Steplet watch();
};

}
