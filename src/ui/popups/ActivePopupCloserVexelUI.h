// On the darkness behind the popups: a tap beside the popup on top closes it, if its template allows that. A tap in the
// moment in which a popup appears was meant for something else.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "engine/ui/IPointer.h"

namespace game {

class ActivePopupCloserVexelUI : public Scriptlet, public virtual IPointer {
public:
    double deafFor = 0.3; // seconds of real time

    void onStart() override;
    void onClick(const PointerEvent&) override;
    static void describe(Describe<ActivePopupCloserVexelUI>&);

private:
    double appearedAt_ = 0;
};

}
