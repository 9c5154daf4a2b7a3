// Puts the background behind a level's board: one of the blueprints in resources/inGameBackgrounds. The levels of an episode
// may have one of their own; the others take turns with the common ones. What a level asks for may have its own, too, by the
// name of its view. A live event brings that of its levels along, the blueprint "Background" in its bundle.
#pragma once

#include "core/util/PathAndBundleNamePair.h"
#include "engine/scene/SceneNode.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/scene/BGSetterFromImmortalUI.h"

namespace game {

class BGSetter : public Scriptlet {
public:
    std::string backgrounds = "inGameBackgrounds/", subProjectPrefix = "bv_";
    int bgsCount = 3; // the common ones have the numbers from 1 to one less
    int stay = 5;     // levels, until the next one comes
    PathAndBundleNamePair night{"Background", "Background",
                                "darkmoderes"}; // of boards that are played by night
    Ref<BGSetterFromImmortalUI> spare;          // shown when none of them can be had

    void updateBg(const LvlModel& lvl);
    const Ref<SceneNode>& currentBg() const { return currentBg_; }

    static void describe(Describe<BGSetter>&);

private:
    Ref<SceneNode> load(const std::string& name) const;
    Ref<SceneNode> ofGoal(const InGameModel& board) const; // or none

    Ref<SceneNode> currentBg_;
};

}
