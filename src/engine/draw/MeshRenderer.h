// Shows triangles of its own, with the texture of its material.
#pragma once

#include "engine/assets/Mesh.h"
#include "engine/draw/Renderer.h"

namespace engine {

class MeshRenderer : public Renderer {
public:
    Mesh mesh;

    Bounds bounds() const override;
    void draw(Brush&) override;
    static void describe(Describe<MeshRenderer>&);
};

}
