/*
 * Describes the stage as a LoadingStage with no fields.
 */
#include "app/startup/spare/WebGLEventLoginLoadingStage.h"

namespace game {

DESCRIBE(WebGLEventLoginLoadingStage) { d.base<LoadingStage>(); }

}
