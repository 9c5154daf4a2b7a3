// A sheet of widgets in front of a camera. It places and scales its node so that its rectangle, in units of the design
// size, fills what the camera shows; the whole design size is always visible.
//
// Things on it are drawn in tree order, by the sorting of the canvas. One inside another serves to sort its part.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/SortingLayer.h"

namespace engine {

class Canvas : public Scriptlet, public virtual DrawGroup {
public:
    Ref<Camera> camera;  // none: the main one
    float distance = 10; // from the camera, in world units
    Vec2 referenceSize{1280, 720};
    SortingLayer sortingLayer;
    int sortingOrder = 0;
    bool overrideSorting = false; // inside another canvas: sorts by its own values

    Ref<Canvas> rootCanvas() const;
    Ref<Camera> shownBy() const; // of the outermost canvas
    Rect pixelRect() const;      // on the screen
    // Where a point of the screen lies in a node's own space; none: no camera shows it.
    static std::optional<Vec2> toLocal(const Ref<SceneNode>& node, Vec2 screen);

    void fit(); // to the camera; before every drawing

    void onCreate() override;
    void change(DrawState& state) const override;
    static void describe(Describe<Canvas>&);

private:
    std::string sortingLayerName() const { return sortingLayer.name(); }
    void setSortingLayer(std::string name) { sortingLayer = name; }
};

}
