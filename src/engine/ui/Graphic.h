// The base of all that is drawn on a canvas. A node takes one at most.
#pragma once

#include "engine/assets/Material.h"
#include "engine/draw/Drawable.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Tinted.h"

namespace engine {

class Graphic : public Scriptlet, public virtual Drawable, public virtual Tinted {
public:
    Colour colour;
    Ref<Material> material; // none: the default
    bool takesTouches = true;

    // A second alpha and colour, beside its own: buttons use them to show their state.
    void fade(float alpha, double seconds, bool realTime = false);
    void fadeColour(const Colour& to, double seconds, bool realTime = false);

    // Around the node: of its UiRect, or as large as the content is by itself.
    Rect rect() const;
    bool contains(Vec2 local) const { return rect().contains(local); }

    Colour tint() const override { return colour; }
    void setTint(const Colour& tint) override { colour = tint; }
    void draw(Brush& brush) final;
    static void describe(Describe<Graphic>&);

protected:
    // `shown`: the colour with whatever fades it.
    virtual void paint(Brush& brush, const Colour& shown) = 0;
    virtual Vec2 ownSize() const { return {}; }
    bool fits(const SceneNode& node) const override;

private:
    struct Fade {
        Colour from, to;
        double start = 0, seconds = 0;
        bool realTime = false;
        Colour now() const;
    };
    Fade fade_;
};

}
