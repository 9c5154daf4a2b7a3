// The last window after a deletion: its only button ends the game.
#pragma once

#include "data/wipe/Wipe.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class DeleteProgressDone : public VexelUIPopup {
public:
    void okButtonClick();

    bool closeOnSceneChanged() const override { return !Wipe::hasRunLast(); }
    static void describe(Describe<DeleteProgressDone>&);

protected:
    bool isReadyToClose(bool, bool) override { return !Wipe::hasRunLast(); }
};

}
