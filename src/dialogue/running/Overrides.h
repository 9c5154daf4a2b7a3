// What somebody who is spoken to may bring along, on their node or below it: it counts for that conversation only.
#pragma once

#include "dialogue/lines/DisplaySettings.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// A screen of their own, for scenes that have none.
class OverrideDialogueUI : public Scriptlet {
public:
    Ref<SceneNode> ui; // a template
    static void describe(Describe<OverrideDialogueUI>&);
};

class OverrideDisplaySettings : public Scriptlet {
public:
    DisplaySettings displaySettings;
    static void describe(Describe<OverrideDisplaySettings>&);
};

}
