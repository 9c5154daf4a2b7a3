// A popup that does things by itself, such as giving what is due, and that nobody can leave meanwhile.
//
//   void onPopupAppeared() override {       also when one that has covered it is gone
//       BusyPopup::onPopupAppeared();
//       if (isGiftDue()) keepBusy(giveGift());
//   }
//
// One that is covered in the middle breaks off: it isn't busy any more, and begins anew what is left once it is back on top.
#pragma once

#include "engine/base/Lock.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class BusyPopup : public VexelUIPopup {
public:
    bool isBusy() const { return busy_.isLocked(); }
    void closeSoon(); // once it isn't busy

    static void describe(Describe<BusyPopup>&);

protected:
    void keepBusy(Steplet work);            // nothing begins while it is busy or covered, or when it closes
    bool isOver() const { return isOver_; } // it closes soon

    bool isReadyToClose(bool isOpenNewPopup, bool isCloseButton) override;

private:
    Steplet perform(Steplet work);

    Lockable busy_; // held by the routine itself
    bool isOver_ = false;
};

}
