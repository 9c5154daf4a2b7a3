// The drawing pass of the frame: finds all that is to be seen and lets each camera draw what it sees, in order.
#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

class Painter;
class SceneNode;
class Scriptlet;
class View;

class Drawing {
public:
    // Without a painter only the renderers that left the view are told.
    void frame(Painter* painter);

private:
    struct Item {
        Drawable* thing;
        Scriptlet* part;
        SceneNode* node;
        DrawState state;
        bool keepsTreeOrder;
        float distance = 0;
    };

    void collect(SceneNode& node, DrawState state);
    void tellInvisible() const;
    static Rect clipArea(const DrawState::Clip* clip, const View& view);

    std::vector<Item> items_; // in tree order
};

}
