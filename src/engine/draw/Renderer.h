// The base of all that is drawn in the world.
//
// Within a camera the order is: sorting layer, sorting order, z from far to near, tree order.
#pragma once

#include "engine/assets/Material.h"
#include "engine/base/Bounds.h"
#include "engine/base/Event.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/SortingLayer.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class Renderer : public Scriptlet, public virtual Drawable {
public:
    SortingLayer sortingLayer;
    int sortingOrder = 0;

    std::vector<Ref<Material>> materials; // slots may be empty; drawn is with the first
    Ref<Material> sharedMaterial() const; // of the first slot
    Ref<Material> material();             // the same, but a copy of its own from the first call on

    virtual Bounds bounds() const = 0; // in the world; empty when there is nothing to see
    bool isVisible() const;            // to any enabled camera, as they stand now
    Event<> leftView; // was visible in the last frame and isn't any more; tested while someone listens

    std::pair<int, int> sorting() const override { return {sortingLayer, sortingOrder}; }
    static void describe(Describe<Renderer>&);

protected:
    Bounds boundsOf(const Rect& area) const; // in the node's x-y plane

private:
    friend class Drawing;
    std::string sortingLayerName() const { return sortingLayer.name(); }
    void setSortingLayer(std::string name) { sortingLayer = name; }

    Ref<Material> ownMaterial_;
    bool wasVisible_ = false;
};

}
