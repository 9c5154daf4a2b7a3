/*
 * Describes the stage as a LoadingStage and adds no fields.
 */
#include "app/startup/WebGLEventLoginLoadingStage.h"

namespace game {

DESCRIBE(WebGLEventLoginLoadingStage) { d.base<LoadingStage>(); }

}
