// A condition action that is set up in scene data.
#pragma once

#include "core/spare/ConditionAction.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class MBConditionAction : public Scriptlet, public ConditionAction {
public:
    static void describe(Describe<MBConditionAction>& d);
};

}
