#include "presentation/scenarios/BasePreWinAnimation.h"

namespace game {

DESCRIBE(BasePreWinAnimation) {
    d.base<Scriptlet>();
    d.field("ingameParts", &BasePreWinAnimation::ingameParts);
}

double BasePreWinAnimation::HideIngameParts() {
    for (auto& part : ingameParts) part->setActive(false);
    return 0;
}

}
