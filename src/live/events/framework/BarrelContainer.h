// A decoration of a popup with a title and buttons of its own, which may take the place of the popup's.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class BarrelContainer : public Scriptlet {
public:
    Ref<Label> lvlTitleLabel; // each may be missing
    Ref<Button> playButton, closeButton;
    bool hideDefaultBarrelContainer = false;
    std::string levelTitleLocalizationKey = "level";

    // Whether what the popup shows itself has to go.
    virtual bool setup(const std::string& lvlTitle, const Action<>& onPlay, const Action<>& onClose);
    static void describe(Describe<BarrelContainer>&);

protected:
    virtual void afterSetup() {}
};

}
