// A switch. It shows `mark` while it is on.
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/ToggleGroup.h"

namespace engine {

class Toggle : public Selectable {
public:
    Ref<ToggleGroup> group;
    Ref<SceneNode> mark;
    Event<bool> onChange;
    Event<> onTouch; // also where that changes nothing

    bool isOn() const { return isOn_; }
    void setOn(bool on); // raises onChange if it changed
    void press();        // as a touch does, where more than the switch itself takes touches

    void onCreate() override;
    static void describe(Describe<Toggle>&);

protected:
    void use() override;

private:
    void show();
    bool isOn_ = false;
};

}
