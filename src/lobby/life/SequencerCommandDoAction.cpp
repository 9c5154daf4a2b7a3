/*
 * Has one person carry out one action sequence and stays open until the field reports it done.
 * play() takes the sequence from its parameter, derived commands build their own, and both pass
 * through perform(), which keeps sequence and person for the later calls.
 */
#include "lobby/life/SequencerCommandDoAction.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(SequencerCommandDoAction) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandDoAction::play(const Value& customParam) {
    perform(customParam.is<IsoActionSequence>() ? customParam.as<IsoActionSequence>() : IsoActionSequence());
}

void SequencerCommandDoAction::perform(IsoActionSequence sequence) {
    actionSequence_ = std::move(sequence);
    auto field = S::di<IsoFieldController>();
    // The empty sequence that play() makes from any other parameter ends here, so the script
    // doesn't wait for a report that never comes.
    if (!field || actionSequence_.performerName.empty() || actionSequence_.actions.empty()) return stop();
    character_ = field->getIsoFieldObjectByName(actionSequence_.performerName).as<IsoAlive>();
    if (!character_) return stop();
    field->commitActionSequence(actionSequence_, {},
                                {this, [this](const Ref<IsoAlive>&, const IsoActionSequence&) { onDone(); }});
}

void SequencerCommandDoAction::onDone() {
    // Both modes are set on the person, not on the sequence, so they are taken back before the
    // command ends.
    if (isFastForwarding_) character_->stopFastForward();
    if (isForceCompleting_) character_->stopForceCompletion();
    stop();
}

void SequencerCommandDoAction::makeFastForward() {
    // Null until perform() has found somebody.
    if (character_) character_->makeFastForward();
}

void SequencerCommandDoAction::forceComplete() {
    if (character_) character_->forceCompleteActions();
}

std::string SequencerCommandDoAction::getDebugInfo() const {
    return ExtendedSequencerCommand::getDebugInfo() + " sequenceName: " + actionSequence_.sequenceName +
           " performerName: " + actionSequence_.performerName;
}

}
