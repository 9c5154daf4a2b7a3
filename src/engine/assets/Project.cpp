/*
 * Makes the fields of the project settings known under their names, after those of its base
 * Assetlet.
 */
#include "engine/assets/Project.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE(Project) {
    d.base<Assetlet>();
    d.field("scenes", &Project::scenes);
    d.field("layers", &Project::layers);
    d.field("sortingLayers", &Project::sortingLayers);
    d.field("screen", &Project::screen);
    d.field("portions", &Project::portions);
}

}
