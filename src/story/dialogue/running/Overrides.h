// What somebody who is spoken to may bring along, on their node or below it: it counts for that conversation only.
#pragma once

#include "engine/scene/Scriptlet.h"
#include "story/dialogue/lines/DisplaySettings.h"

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
