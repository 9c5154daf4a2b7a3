#pragma once

#include "engine/assets/Mesh.h"
#include "engine/draw/Renderer.h"

namespace engine {

// Shows triangles of its own, with the texture of its material.
class MeshRenderer : public Renderer {
public:
    Mesh mesh;

    Bounds bounds() const override;
    void draw(Brush&) override;
    static void describe(Describe<MeshRenderer>&);
};

}
