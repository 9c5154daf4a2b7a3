// The part of the screen on which people talk.
#pragma once

#include "dialogue/ui/base/AbstractUIResponseMenuControls.h"

namespace game {

class AbstractDialogueUIControls : public AbstractUIControls {
public:
    virtual AbstractUISubtitleControls& npcSubtitle() = 0;
    virtual AbstractUISubtitleControls& pcSubtitle() = 0; // what the player says
    virtual AbstractUIResponseMenuControls& responseMenu() = 0;
    virtual void showPanel() = 0;

    void setActive(bool value) override {
        npcSubtitle().setActive(value);
        pcSubtitle().setActive(value);
        responseMenu().setActive(value);
    }
};

}
