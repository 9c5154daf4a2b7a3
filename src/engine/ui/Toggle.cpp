/*
 * A touch, press and the toggles of a group all end in setOn; use decides whether a touch may
 * change the state.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Scenes.h"

namespace engine {

DESCRIBE(ToggleGroup) {
    d.base<Scriptlet>();
    d.field("allowsNone", &ToggleGroup::allowsNone);
}
DESCRIBE(Toggle) {
    d.base<Selectable>();
    d.field("group", &Toggle::group);
    d.field("mark", &Toggle::mark);
    d.field("isOn", &Toggle::isOn_);
    d.call("Press", &Toggle::press);
}

void Toggle::onCreate() { show(); }

void Toggle::show() {
    if (mark) mark->setActive(isOn_);
}

void Toggle::setOn(bool on) {
    if (std::exchange(isOn_, on) == on) return;
    show();
    // Hidden toggles count too. The others raise onChange(false) before this one raises
    // onChange(true), and their setOn(false) skips this loop.
    if (on && group)
        for (auto& other : Scenes::findAll<Toggle>(Inactive::Include))
            if (other != this && other->group == group) other->setOn(false);
    onChange.raise(on);
}

void Toggle::press() {
    if (isUsable()) use();
}

void Toggle::use() {
    if (!isOn_ || !group || group->allowsNone) setOn(!isOn_);
    onTouch.raise();
}

}
