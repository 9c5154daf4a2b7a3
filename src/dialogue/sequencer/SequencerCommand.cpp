/*
 * Carries a command from its start to its end for the sequencer that runs it. initialize() stores
 * what the command needs and calls play(), and the command counts as playing until stop() is
 * called; the object itself is removed later by the Sequencer. The extended kind adds hooks for
 * hurrying and pausing, each behind a flag so that a repeated request doesn't reach the hook.
 */
#include "dialogue/sequencer/SequencerCommand.h"

#include "dialogue/sequencer/Sequencer.h"
#include "dialogue/sequencer/SequencerTools.h"

namespace game {

DESCRIBE(SequencerCommand) { d.base<Scriptlet>(); }
DESCRIBE(ExtendedSequencerCommand) { d.base<SequencerCommand>(); }

void SequencerCommand::initialize(Ref<Sequencer> sequencer, int durationEntries,
                                  const std::string& endMessage, const std::vector<std::string>& parameters,
                                  const Value& customParam, const std::string& fromEntryInfo) {
    sequencer_ = std::move(sequencer);
    entriesRemains = durationEntries;
    this->endMessage = endMessage;
    parameters_ = parameters;
    this->fromEntryInfo = fromEntryInfo;
    // Set before play(), because play() may call stop() right away for a command that is over at
    // once.
    isPlaying_ = true;
    onCommandStarted.raise(this);
    play(customParam);
}

void SequencerCommand::stop() {
    // Listeners hear of the end once, also when stop() is called again.
    if (std::exchange(isPlaying_, false)) onCommandFinished.raise(this);
}

std::string SequencerCommand::getParameter(size_t index, const std::string& otherwise) const {
    return SequencerTools::getParameter(parameters_, index, otherwise);
}
float SequencerCommand::getParameterAsFloat(size_t index, float otherwise) const {
    return SequencerTools::getParameterAsFloat(parameters_, index, otherwise);
}
int SequencerCommand::getParameterAsInt(size_t index, int otherwise) const {
    return SequencerTools::getParameterAs(parameters_, index, otherwise);
}
bool SequencerCommand::getParameterAsBool(size_t index, bool otherwise) const {
    return SequencerTools::getParameterAs(parameters_, index, otherwise);
}
Ref<SceneNode> SequencerCommand::getSubject(const std::string& specifier, Ref<SceneNode> otherwise) const {
    // Needs the sequencer, so it can't be used before initialize().
    return SequencerTools::getSubject(specifier, sequencer_->speaker(), sequencer_->listener(),
                                      std::move(otherwise));
}

void ExtendedSequencerCommand::startFastForward() {
    // Once completion is forced there is nothing left to hurry, but a command that is
    // fast-forwarding can still be forced to complete.
    if (isFastForwarding_ || isForceCompleting_) return;
    isFastForwarding_ = true;
    makeFastForward();
}

void ExtendedSequencerCommand::startForceCompletion() {
    if (!std::exchange(isForceCompleting_, true)) forceComplete();
}

void ExtendedSequencerCommand::pauseCommand() {
    if (!std::exchange(isPaused_, true)) pauseAction();
}

void ExtendedSequencerCommand::resumeCommand() {
    // Without a pause before it, this does nothing.
    if (std::exchange(isPaused_, false)) resumeAction();
}

std::string ExtendedSequencerCommand::getDebugInfo() const {
    return Text::format("{0} isPaused: {1}  isFastForwarding: {2} isForceCompleting: {3} parameters {4}",
                        Type::of(*this).name(), isPaused_, isFastForwarding_, isForceCompleting_,
                        Text::join(parameters(), ","));
}

}
