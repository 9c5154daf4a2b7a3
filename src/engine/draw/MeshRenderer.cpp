#include "engine/draw/MeshRenderer.h"

#include "engine/draw/Brush.h"

namespace engine {

DESCRIBE(MeshRenderer) {
    d.base<Renderer>();
    d.field("mesh", &MeshRenderer::mesh);
}

Bounds MeshRenderer::bounds() const {
    Bounds bounds;
    for (Vec3 corner : mesh.corners) bounds.add(node()->toWorld(corner));
    return bounds;
}

void MeshRenderer::draw(Brush& brush) {
    Ref<Material> material = sharedMaterial();
    brush.use(material);
    brush.draw(material ? material->texture.get() : nullptr, mesh, node()->world(), Colour());
}

}
