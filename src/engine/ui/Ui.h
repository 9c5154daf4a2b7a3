// The widgets as a whole: touches find their way to them, and their places are made right before each drawing.
//
// A press goes to the topmost graphic that takes touches; if there is none, to the nearest collider. There the first
// component upwards that implements IPointer gets it and what follows. Cameras are asked from the last drawn on.
#pragma once

#include "engine/ui/IPointer.h"

namespace engine {

class SceneNode;
class UiRect;

class Ui {
public:
    static void select(Ref<SceneNode> node);
    static Ref<SceneNode> selected();

    // Places are right from the next drawing on; this does it inside the call.
    static void layoutNow(Ref<SceneNode> node);

private:
    friend class Engine;
    static void reset();
    static void takeTouches();
    static void layout();
};

}
