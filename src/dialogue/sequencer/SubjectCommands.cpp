/*
 * Notes where the subject starts and where it shall end when played, then blends between the two
 * as TransitionCommand hands over the share. The target is read only once, so one that moves
 * afterwards is not followed.
 */
#include "dialogue/sequencer/SubjectCommands.h"

#include "dialogue/sequencer/Sequencer.h"
#include "dialogue/sequencer/SequencerTools.h"
#include "engine/base/Maths.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(SequencerCommandMoveTo) { d.base<TransitionCommand>(); }
DESCRIBE(SequencerCommandLookAt) { d.base<TransitionCommand>(); }

void SequencerCommandMoveTo::play(const Value&) {
    auto target = SequencerTools::findSpecifier(getParameter(0));
    if (!target) return complain("target '" + getParameter(0) + "' wasn't found.");
    subject_ = needSubject(1);
    // needSubject() has already warned and stopped the command.
    if (!subject_) return;
    from_ = subject_->position();
    fromRotation_ = subject_->rotation();
    to_ = target->position();
    toRotation_ = target->rotation();
    begin(getParameterAsFloat(2));
}

void SequencerCommandMoveTo::show(float share) {
    // The subject may be destroyed while the move is under way.
    if (!subject_) return;
    // From x = 0 to x = 8, the share 0.25 puts it at x = 2.
    subject_->setPosition(lerp(from_, to_, share));
    subject_->setRotation(slerp(fromRotation_, toRotation_, share));
}

void SequencerCommandLookAt::play(const Value&) {
    auto target = getSubject(getParameter(0), sequencer_->listener());
    if (!target) return complain("target '" + getParameter(0) + "' wasn't found.");
    subject_ = needSubject(1);
    if (!subject_) return;
    Vec3 way = target->position() - subject_->position();
    // A way of (3, 2, 4) becomes (3, 0, 4); with its height kept, a higher target would tilt the
    // subject.
    if (Text::lower(getParameter(3)) != "allaxes") way.y = 0;
    from_ = subject_->rotation();
    to_ = Quat::looking(way);
    begin(getParameterAsFloat(2));
}

void SequencerCommandLookAt::show(float share) {
    if (subject_) subject_->setRotation(slerp(from_, to_, share));
}

}
