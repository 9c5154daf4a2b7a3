/*
 * Counts acts upward without end: the remainder picks the moves, and the number of full rounds
 * picks the view. With 2 acts and 3 views, act 5 plays acts[1] in views[2]. A node without acts
 * ends at once.
 */
#include "ui/view/Rehearsal.h"

#include "engine/base/Text.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(Rehearsal) {
    d.base<Scriptlet>();
    d.field("acts", &Rehearsal::acts);
    d.field("views", &Rehearsal::views);
    d.field("seconds", &Rehearsal::seconds);
}

Steplet Rehearsal::play() {
    for (size_t act = 0; !acts.empty(); ++act) {
        auto moves = Text::split(acts[act % acts.size()], " ");
        for (auto& skeleton : node()->allInChildren<Skeletal>()) {
            if (!views.empty()) skeleton->setSkin(views[act / acts.size() % views.size()]);
            skeleton->set(0, moves[0], true);
            if (moves.size() > 1)
                skeleton->set(1, moves[1], true);
            else
                skeleton->setEmpty(1, 0.15);
        }
        co_yield Seconds{seconds};
    }
}

}
