// The keyboard of a phone, which comes only when somebody types.
#pragma once

#include "engine/base/Rect.h"

namespace engine {

class Keyboard {
public:
    static void open(const Rect& field); // that part of the screen stays free of it
    static void close();
};

}
