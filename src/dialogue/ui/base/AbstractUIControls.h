// The groups into which the screen of a conversation is divided: plain objects, set up in the template of the screen.
#pragma once

#include "dialogue/ui/base/DialogueUIControls.h"

namespace game {

class AbstractUIRoot {
public:
    virtual ~AbstractUIRoot() = default;
    virtual void show() = 0;
    virtual void hide() = 0;
};

class AbstractUIControls {
public:
    virtual ~AbstractUIControls() = default;
    virtual void setActive(bool value) = 0;
    void show() { setActive(true); }
    void hide() { setActive(false); }
};

// Signs that tell the player to be quick.
class AbstractUIQTEControls : public AbstractUIControls {
public:
    virtual bool areVisible() const = 0;
    virtual void showIndicator(int index) = 0;
    virtual void hideIndicator(int index) = 0;
};

}
