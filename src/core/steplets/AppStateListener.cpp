#include "core/steplets/AppStateListener.h"

namespace game {

DESCRIBE(AppStateListener) { d.base<Scriptlet>(); }

}
