/*
 * Shows one of two figures on creation: panda if the IsoIdleManager finds it there or there is no
 * such manager, otherwise ilka.
 */
#include "live/events/bar/BarKeeper.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/life/IsoIdleManager.h"

namespace game {

DESCRIBE(BarKeeper) {
    d.base<Scriptlet>();
    d.field("panda", &BarKeeper::panda);
    d.field("ilka", &BarKeeper::ilka);
}

void BarKeeper::onCreate() {
    auto people = S::di<IsoIdleManager>();
    bool isPandaHere = !people || people->areThere({"panda"});
    panda->setActive(isPandaHere);
    ilka->setActive(!isPandaHere);
}

}
