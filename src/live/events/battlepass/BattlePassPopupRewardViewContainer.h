// A stop of the voyage on the chart, with its two gifts.
#pragma once

#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/battlepass/BattlePassPopupRewardView.h"

namespace game {

class BattlePassPopupRewardViewContainer : public Scriptlet {
public:
    Ref<BattlePassPopupRewardView> goldView, view; // the harbour has only the second one
    Ref<Label> stageIndexText;
    OnOffObjects completedObjects; // once the boat was here
    Ref<SceneNode> stop, lastStop;

    Event<int, bool> rewardClicked; // which, and of which row

    void init(const Ref<BattlePassEvent>& event, int index);
    void updateContainer();
    int index() const { return index_; }
    const Ref<BattlePassPopupRewardView>& viewOf(bool isGold) const { return isGold ? goldView : view; }

    static void describe(Describe<BattlePassPopupRewardViewContainer>&);

private:
    Ref<BattlePassEvent> event_;
    int index_ = 0;
};

}
