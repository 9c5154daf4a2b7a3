// Fades and switches all widgets from its node down.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Tinted.h"

namespace engine {

class CanvasGroup : public Scriptlet, public virtual DrawGroup, public virtual Tinted {
public:
    float alpha = 1;
    bool interactable = true;
    bool takesTouches = true; // false: touches go through to what is below

    // Whether all groups from the node up let their widgets be used.
    static bool allowsUse(const SceneNode& node);

    void change(DrawState& state) const override;
    Colour tint() const override { return Colour(1, 1, 1, alpha); }
    void setTint(const Colour& tint) override { alpha = tint.a; }
    bool tintsChildren() const override { return true; }
    static void describe(Describe<CanvasGroup>&);
};

}
