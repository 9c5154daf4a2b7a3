// How something is drawn: a colour that is multiplied in, a texture in place of the thing's own, and how it meets
// what is below. Any other value is kept by name and read back, without effect on the picture.
#pragma once

#include "engine/assets/Blend.h"
#include "engine/assets/Texture.h"
#include "engine/base/Colour.h"
#include "engine/base/OrderedMap.h"

namespace engine {

// What Texture::filtered does to each pixel.
enum class Effect {
    Copy,
    Blur, // the float "radius" in pixels, else 8
    Grey,
    Tint, // with the material's colour
};

class Material : public Asset {
public:
    using Vector = std::array<float, 4>;

    Colour colour;
    Ref<Texture> texture;
    Blend blend = Blend::Alpha;
    Effect effect = Effect::Copy;

    // What was never set reads as 0 or white. "_color" and "_TintColor" are the colour itself.
    float getFloat(const std::string& name) const;
    Colour getColour(const std::string& name) const;
    Vector getVector(const std::string& name) const;
    void setFloat(const std::string& name, float value) { floats_[name] = value; }
    void setColour(const std::string& name, const Colour& value);
    void setVector(const std::string& name, const Vector& value) { vectors_[name] = value; }

    static void describe(Describe<Material>&);

private:
    OrderedMap<std::string, float> floats_;
    OrderedMap<std::string, Colour> colours_;
    OrderedMap<std::string, Vector> vectors_;
};

}
