// A picture that sprites and materials show. Its pixels are always readable and count from the lower left.
#pragma once

#include "engine/assets/Asset.h"
#include "engine/assets/Picture.h"

namespace engine {

class Material;

class Texture : public Asset, public Picture {
public:
    Texture() = default;
    explicit Texture(Picture picture) : Picture(std::move(picture)) {}

    static Ref<Texture> create(int width, int height);            // wholly transparent
    static Ref<Texture> fromFile(std::span<const uint8_t> bytes); // absent when they are no picture

    // A new texture, drawn through the material's effect.
    Ref<Texture> filtered(const Material& material) const;

    // Packed are width and height as fields and the pixels, four bytes each.
    void onBytes(Bytes bytes) override;
    static void describe(Describe<Texture>&);
};

}
