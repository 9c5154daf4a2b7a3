/*
 * Shows a hint that is only read: init() adds a lock on the session's input to locks_, and point()
 * sets the arrow beside the first widget.
 */
#include "presentation/hints/RuxaMessageHintBlob.h"

namespace game {

DESCRIBE(RuxaMessageHintBlob) {
    d.base<InGameHintBlob>();
    d.field("arrow", &RuxaMessageHintBlob::arrow);
}

void RuxaMessageHintBlob::init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session,
                               std::vector<Ref<SceneNode>> widgets) {
    InGameHintBlob::init(hint, session, std::move(widgets));
    locks_.push_back(session->lockInput());
}

void RuxaMessageHintBlob::hide() {
    if (!isHidden()) arrow->hide();
    InGameHintBlob::hide();
}

void RuxaMessageHintBlob::point() {
    // Without widgets no arrow is shown; of several, only the first gets it.
    if (!widgets().empty()) arrow->showBeside(inWorld(widgets()[0]->get<UiRect>()));
}

std::vector<Rect> RuxaMessageHintBlob::pointers() const {
    std::vector<Rect> areas;
    for (auto& area : arrow->covered()) areas.push_back(areaOf(area));
    return areas;
}

}
