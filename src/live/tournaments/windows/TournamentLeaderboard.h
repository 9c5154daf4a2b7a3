// The board of a tournament: the player's group, the best first, and the chests that it fills. Who has risen since the last
// look sees it: the own row moves up past those that it has overtaken. While that row is scrolled out of sight, a copy of it
// stays at the edge.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "live/tournaments/windows/TournamentChests.h"
#include "live/tournaments/windows/TournamentPlayerBoardView.h"
#include "live/tournaments/windows/TournamentPopup.h"
#include "lobby/panels/PopupRewardObject.h"

namespace game {

class TournamentLeaderboard : public TournamentPopup {
public:
    static constexpr float rowHeight = 77;
    static constexpr double easeTime = 0.165; // seconds, of the wind-up and of the end of a climb

    Ref<TournamentPlayerBoardView> opponent, player; // templates
    Ref<SceneNode> pinned; // where the copy of the own row lies; its Edge covers the others there
    Ref<Image> fade;       // over the lower edge, while more follows
    Ref<ScrollView> scrollView;
    Ref<SceneNode> results; // in place of the time while they are counted, and later
    Ref<TournamentChests> chests;
    Ref<SceneNode> offline; // the places may be older
    Ref<SceneNode> rewardBlueprint;
    // Of how the others see the player; comes once, as the board closes. May be missing.
    Ref<SceneNode> tutorial;
    float tweenSpeed = 2; // places a second; 0: a climb isn't shown

    void openTargetInfo(); // what the next chest holds
    void onCloseButton() override;
    void onFrame() override;
    static void describe(Describe<TournamentLeaderboard>&);

    static double climbTime(int places, double speed); // seconds

protected:
    void show() override;
    void onPopupAppeared() override;
    void onHide(PopupState previous, bool isSilent) override;
    void onTimeOut(ITimer*) override { showTimer(); }

private:
    void makeLeaderboardView();
    void refresh();
    Ref<TournamentPlayerBoardView> makePlayerBoardView(int index, const Ref<TournamentPlayerBoardView>& like);
    void showTimer();
    bool showsClimb() const { return tweenSpeed > 0 && myPlace_ > 0 && myPlace_ < myPrevPlace_; }
    void showTutorial();
    Steplet live();
    Steplet animatePlaceChange();
    Steplet openChests();
    void scrollTo(int index, double seconds);
    void updatePinned();
    void updateFade();

    std::vector<TournamentTeamStatController::TeamStat> people_; // that are shown, by place
    std::vector<Ref<TournamentPlayerBoardView>> rows_;
    Ref<SceneNode> pinnedRow_;
    Steplet life_;
    int myPlace_ = 0, myPrevPlace_ = 0;
    bool isClimbing_ = false, isRewardShown_ = false, isOffline_ = false;
};

}
