#include "lobby/objects/BaseIsoFieldObject.h"

namespace game {

DESCRIBE(BaseIsoFieldObject) { d.base<Scriptlet>(); }

}
