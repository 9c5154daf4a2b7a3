// The icon of a tournament beside the island: how much time is left, or the way into a group. A tap opens what matters now.
// What the last level has brought rises from it, as a step of the lobby's queue, and is counted in.
#pragma once

#include "core/util/IInjectableOf.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class TournamentLobbyIcon : public BaseLobbyIcon, public IInjectableOf<Ref<BaseTournamentController>> {
public:
    Ref<SceneNode> animObject; // what rises, with the counter
    Ref<Label> animCounter;
    Ref<SceneNode> present; // a chest is full
    Ref<ProgressBarController> progressBar;
    Ref<SceneNode> results; // they are counted

    void inject(Ref<BaseTournamentController> controller) override;
    void updateIconView();
    void onButtonClick() override;

    void onEnable() override { offerScores(); }
    void onDisable() override { finishScenario(); }
    void onDestroy() override;
    static void describe(Describe<TournamentLobbyIcon>&);

protected:
    void onTimeOut(ITimer*) override { updateIconView(); }

private:
    using States = BaseTournamentController::States;

    void onTournamentStateChange(States) { updateIconView(); }
    void onPlayersScoresChange(int) { updateIconView(); }
    bool isSeen() const;
    void offerScores();
    Steplet showScores();
    void finishScenario();

    Ref<BaseTournamentController> controller_;
    Action<> finishScenario_;
    bool isShown_ = true;
    bool isOffered_ = false; // the scores, to the queue
};

}
