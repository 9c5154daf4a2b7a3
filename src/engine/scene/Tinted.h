// What has a colour that tweens may change: sprites, widgets, and groups of widgets, which use only its alpha.
#pragma once

#include "engine/base/Colour.h"

namespace engine {

class Tinted {
public:
    virtual ~Tinted() = default;
    virtual Colour tint() const = 0;
    virtual void setTint(const Colour& tint) = 0;
    virtual bool tintsChildren() const { return false; } // such a one on a node comes before the others
};

}
