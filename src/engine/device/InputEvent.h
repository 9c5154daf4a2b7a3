// What a window, a script or a test tells the input.
#pragma once

#include "engine/base/Vec2.h"

namespace engine {

enum class Key {
    None,
    Back,
    Return,
    Space,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Shift,
    F1,
    F2,
    F3,
    F4,
    F5,
    // What the desktop has a letter for, together with Control.
    Copy,
    Cut,
    Paste,
    SelectAll,
    Undo,
    Redo,
    Save
};

struct InputEvent {
    enum class Kind { Press, Move, Release, Cancel, KeyDown, KeyUp, Wheel, Text };

    Kind kind = Kind::Press;
    int finger = 0;
    Vec2 point{}; // of a finger; steps of the wheel
    Key key = Key::None;
    std::string text{};
    bool isMouse = false;
};

}
