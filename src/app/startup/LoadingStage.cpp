/*
 * Registers the base type that the concrete loading stages name.
 */
#include "app/startup/LoadingStage.h"

namespace game {

DESCRIBE(LoadingStage) { d.base<Scriptlet>(); }

}
