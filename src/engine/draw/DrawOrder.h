// All that is to be seen in this moment, and the order in which a camera draws it. What is drawn last is touched first.
#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

class Camera;
class SceneNode;
class Scriptlet;
class View;

class DrawOrder {
public:
    struct Item {
        Drawable* thing;
        Scriptlet* part;
        SceneNode* node;
        DrawState state;
        bool keepsTreeOrder;
        float distance = 0;
    };

    void collect();                                                          // from all active trees
    const std::vector<Item>& items() const { return items_; }                // in tree order
    std::vector<const Item*> seenBy(const Camera& camera, const View& view); // the first is drawn first

    // The part of the screen that a clip leaves.
    static Rect areaOf(const DrawState::Clip* clip, const View& view);

private:
    void collect(SceneNode& node, DrawState state);

    std::vector<Item> items_;
};

}
