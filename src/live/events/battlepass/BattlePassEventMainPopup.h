// The chart of the voyage: all stops with their gifts, and how far the boat is. It sails on from what the player saw last, past
// each stop that was reached, and nobody can close the chart meanwhile. A tap takes a gift, or tells how to get it.
//
// Here the stops stand below each other; RuxaBattlePassEventMainPopup lays them out on the sea.
#pragma once

#include "live/events/battlepass/BattlePassFocusUpdateController.h"
#include "live/events/battlepass/BattlePassMainPopupBlob.h"
#include "live/events/battlepass/BattlePassPopupRewardViewContainer.h"
#include "live/events/battlepass/RuxaBattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"
#include "live/events/framework/TutorialPopupController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class BattlePassEventMainPopup : public SinglePlayerEventMainPopup {
public:
    Ref<BattlePassPopupRewardViewContainer> stageContainerTemplate; // its copies stand beside it
    Ref<BattlePassFocusUpdateController> focusUpdateController;
    float tweenStep = 200;          // from stop to stop
    OnOffObjects goldTicketObjects; // on with the ticket
    Ref<BattlePassMainPopupBlob> blob;
    Ref<SceneNode> rewardBlueprint; // a PopupRewardObject
    Ref<TutorialPopupController> hintController;
    std::string ticketPopupName, infoPopupName, newAvatarPopupName;

    void objectiveInit(const PopupArguments& arguments) override;
    void onInfoButtonClick() override { openCustomPopupByName(infoPopupName); }
    const std::vector<Ref<BattlePassPopupRewardViewContainer>>& rewardContainers() const {
        return rewardContainers_;
    }
    virtual void focusOn(int stage, double seconds); // so that its gifts are seen; 0 seconds: at once

    void onStart() override;
    static void describe(Describe<BattlePassEventMainPopup>&);

protected:
    virtual void place(const Ref<BattlePassPopupRewardViewContainer>& container);
    // 5.5: half way from the fifth stop to the sixth.
    virtual void showBoat(float /*stage*/, double /*seconds*/) {}
    void onPopupAppeared() override;
    void onResume(PopupState previous) override;
    void fillProgressBar() override {}
    const Ref<RuxaBattlePassEvent>& event() const { return event_; }

private:
    Steplet updatePopup();
    Steplet sail();
    Steplet takeReward(int index, bool isGold);
    bool openNext(); // false: nothing comes
    void showMiles(int miles);
    float boatAt(int miles) const;
    void updateAll();
    void onRewardClicked(int index, bool isGold);
    void showBlob(int index, bool isGold);
    void buyTicket() { openCustomPopupByName(ticketPopupName); }

    Ref<RuxaBattlePassEvent> event_;
    std::vector<Ref<BattlePassPopupRewardViewContainer>> rewardContainers_; // by their stops
    std::vector<std::string> next_; // popups that come once a taken gift has been seen
};

}
