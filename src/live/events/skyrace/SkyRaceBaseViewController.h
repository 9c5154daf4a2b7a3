// Shows all racers. After a while away each rises from where the player saw him last.
#pragma once

#include "live/events/skyrace/SkyRaceUserViewController.h"

namespace game {

class SkyRaceBaseViewController : public Scriptlet {
public:
    Ref<SceneNode> userViewTemplate; // a SkyRaceBaseUserViewController
    Ref<SceneNode> userViewsContainer;
    bool setUserFirst = false;  // the player before all others
    bool needPlacesSort = true; // by place, not as they began

    virtual void setSibling(const Ref<SceneNode>& /*row*/) {} // of who has arrived

    void onStart() override;
    void onEnable() override;
    void onDestroy() override;
    static void describe(Describe<SkyRaceBaseViewController>&);

protected:
    const Ref<SkyRaceController>& controller() const { return controller_; }

private:
    void initPlayersViews();
    void initPlayerView(const SkyRaceController::Player& player, int lastUserScore);
    void onSomethingChanged();

    Ref<SkyRaceController> controller_;
    std::vector<Ref<SkyRaceBaseUserViewController>> rows_;
};

}
