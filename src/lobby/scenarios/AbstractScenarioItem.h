// Base of the scenario items that stand in a scene. Unless one says otherwise, it isn't removable and opens no popup.
#pragma once

#include "engine/scene/Scriptlet.h"
#include "lobby/scenarios/IScenarioItem.h"

namespace game {

class AbstractScenarioItem : public Scriptlet, public virtual IScenarioItem {
public:
    bool isRemovable() const override { return false; }
    bool isPopupScenario() const override { return false; }

    static void describe(Describe<AbstractScenarioItem>&);

protected:
    void finishExecute() { executionFinished.raise(this); }
};

}
