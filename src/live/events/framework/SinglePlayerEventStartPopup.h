// Tells of an event that begins: what it is, what can be won, how long it lasts. Base of all windows of events, which are
// given their event when they open, and close when its time is up.
#pragma once

#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "ui/popups/BusyPopup.h"
#include "ui/widgets/TimerView.h"

namespace game {

class SinglePlayerEventStartPopup : public BusyPopup {
public:
    Ref<TimerView> timerView; // optional
    std::string tutorialPopupName;

    void objectiveInit(const PopupArguments& arguments) override;
    virtual bool onPlayButtonClicked(); // false: it leads nowhere now
    virtual void onInfoButtonClick() { openCustomPopupByName(tutorialPopupName); }
    void openOwnWindow();                                     // in place of this one
    void openCustomPopupByName(const std::string& popupName); // which is given the same event

    static void describe(Describe<SinglePlayerEventStartPopup>&);

protected:
    const Ref<BaseSinglePlayerEvent>& singleEvent() const { return singleEvent_; }
    virtual void onTimeoutEvent(ITimer*) { closeSoon(); }

private:
    void onPlayButton() { onPlayButtonClicked(); }

    Ref<BaseSinglePlayerEvent> singleEvent_;
};

}
