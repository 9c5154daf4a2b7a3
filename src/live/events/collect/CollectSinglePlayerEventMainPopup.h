// The stall: what is in stock, who waits for what, and the gifts for ten orders. "Make" makes what is wanted; each order that
// can be filled then fills itself. With nothing to make the button leads to the next level.
#pragma once

#include "goods/views/FlyingRewardAnimation.h"
#include "live/events/collect/CollectEventElementConverter.h"
#include "live/events/collect/CollectEventOrderView.h"
#include "live/events/framework/EventGiftsBar.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"
#include "live/events/framework/TutorialPopupController.h"

namespace game {

class CollectSinglePlayerEventMainPopup : public SinglePlayerEventMainPopup {
public:
    Ref<EventGiftsBar> gifts;
    std::vector<Ref<CollectEventElementConverter>> elementConverters;
    Ref<SceneNode> orderBlueprint;      // a CollectEventOrderView
    std::vector<Ref<SceneNode>> places; // for the visitors
    Ref<Label> buttonText;
    std::string makeKey = "make";                // what it says as long as there is something to make
    Ref<SceneNode> rewardBlueprint;              // a PopupRewardObject
    Ref<SceneNode> gold;                         // the template: a heap of coins, and in it how many
    Ref<TutorialPopupController> hintController; // explains it all
    bool hintsWait = true;                       // until there is something to make
    std::string hintPopupName;                   // where to get something to make

    void objectiveInit(const PopupArguments& arguments) override;
    void onInfoButtonClick() override;
    void onDestroy() override;
    static void describe(Describe<CollectSinglePlayerEventMainPopup>&);

protected:
    void onPopupAppeared() override;

private:
    void onConvertButtonClick();
    Steplet convert();
    Steplet handOut(); // drops fly to those who wait
    std::map<std::string, int> stock() const;
    Steplet updatePopup(); // fills what can be filled, gives what is due
    Steplet completeOrder(int index);
    Steplet showGold(); // what the last visitors have paid, as one heap
    Steplet giveReward();
    void addOrderViews();
    void showStock();
    void showButton();
    bool canMake() const;

    Ref<CollectSinglePlayerEvent> collectEvent_;
    std::vector<Ref<CollectEventOrderView>> orderViews_; // as the event's orders
    int paid_ = 0;                                       // gold that hasn't been shown yet
    Lock counter_;                                       // of the player's gold, until then
    Ref<SceneNode> heap_;                                // of it, until it flies
    std::shared_ptr<FlyingRewardAnimation> flight_;
};

}
