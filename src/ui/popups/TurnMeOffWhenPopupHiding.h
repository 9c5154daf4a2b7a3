// Its node is switched off while the popup around it is covered or gone.
#pragma once

#include "engine/scene/SceneNode.h"
#include "ui/popups/Popup.h"

namespace game {

class TurnMeOffWhenPopupHiding : public Scriptlet {
public:
    void setResting(bool resting) {
        if (resting == isResting_) return;
        isResting_ = resting;
        if (resting) wasActive_ = node()->isActive();
        node()->setActive(!resting && wasActive_);
    }

    void onCreate() override;
    static void describe(Describe<TurnMeOffWhenPopupHiding>&);

private:
    bool isResting_ = false, wasActive_ = true;
};

}
