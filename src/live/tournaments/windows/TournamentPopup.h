// Base of the windows of tournaments, which are given the controller as they open. One blueprint serves all kinds: what
// differs lies below the nodes of `ofKinds`, each named as its tournament.
#pragma once

#include "engine/ui/Label.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "live/tournaments/windows/TournamentLeaguesView.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/widgets/TimerView.h"

namespace game {

class TournamentPopup : public VexelUIPopup {
public:
    // All may be missing.
    Ref<Label> title;
    std::vector<Ref<SceneNode>> ofKinds;
    Ref<TournamentLeaguesView> league; // the player's
    Ref<TimerView> timerView;

    void objectiveInit(const PopupArguments& arguments) override;
    void openInfo(); // of the leagues

    static void describe(Describe<TournamentPopup>&);

protected:
    using States = BaseTournamentController::States;

    const Ref<BaseTournamentController>& controller() const { return controller_; }
    virtual void show() {} // it has its controller
    void countTo(DateTime end);
    virtual void onTimeOut(ITimer*) { closePopup(); }

private:
    Ref<BaseTournamentController> controller_;
    std::shared_ptr<NotScriptletTimer> timer_;
};

}
