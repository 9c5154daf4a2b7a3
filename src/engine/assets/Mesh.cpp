/*
 * Names the four lists of a Mesh as its described fields.
 */
#include "engine/assets/Mesh.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Mesh) {
    d.field("corners", &Mesh::corners);
    d.field("colours", &Mesh::colours);
    d.field("texturePoints", &Mesh::texturePoints);
    d.field("triangles", &Mesh::triangles);
}

}
