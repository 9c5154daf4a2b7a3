/*
 * Starts the commands of a line when their time or message comes, and watches them until they are
 * over. playSequence() turns both kinds of input into playCommand() calls, which start a command
 * or queue it; onFrame() and onMessage() start queued ones later. activateCommand() first offers a
 * command to InternalCommands and creates an object only when that declines. On each running frame
 * finished objects are removed and their end messages sent, and then the line is checked for being
 * done. Commands and listeners can call back in here, so lists are copied or emptied before such
 * code runs.
 */
#include "dialogue/sequencer/Sequencer.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneManagerExtended.h"
#include "core/util/StringTools.h"
#include "dialogue/DialogueLocalization.h"
#include "dialogue/lines/ConversationTrace.h"
#include "dialogue/lines/DialogueTime.h"
#include "dialogue/sequencer/InternalCommands.h"
#include "dialogue/sequencer/SequencerCommandFactory.h"
#include "dialogue/sequencer/SequencerCommandParser.h"
#include "engine/base/Guard.h"
#include "engine/base/Text.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(Sequencer) { d.base<Scriptlet>(); }

void Sequencer::onEnable() {
    listen(messageSent, {this, &Sequencer::onMessage});
    listen(SceneManagerExtended::sceneLoadStarted, {this, &Sequencer::breakOff});
}
void Sequencer::onDisable() { breakOff(); }

// At once: from now on nobody finds what belongs to the scene. Nor would what was broken off with it end by itself.
void Sequencer::breakOff() {
    queuedCommands_.clear();
    for (auto& command : std::exchange(activeCommands_, {})) destroyNow(command);
}

void Sequencer::close() {
    if (std::exchange(isClosed_, true)) return;
    // Listeners hear it a last time and are then dropped; onFrame() still runs for a while, to let
    // go of the camera.
    finishedSequenceHandler.raise();
    finishedSequenceHandler.clear();
    destroy(this, 1);
}

void Sequencer::setParticipants(Ref<SceneNode> speaker, Ref<SceneNode> listener) {
    speaker_ = std::move(speaker);
    listener_ = std::move(listener);
}

void Sequencer::playSequence(const std::vector<IsoActionSequence>& actionSequences,
                             const std::string& sequence, bool informParticipants,
                             const std::string& entryInfo) {
    informsParticipants_ = informParticipants;
    if (informParticipants) this->informParticipants("OnSequenceStart");
    // Counts down before the new commands are added, so these keep their full number. A command
    // that came with 1 doesn't hold its own line; at the next line it drops to 0 and holds that
    // one until it ends.
    for (auto& queued : queuedCommands_) --queued.command.durationEntries;
    for (auto& command : activeCommands_)
        if (command) --command->entriesRemains;

    for (auto& actions : actionSequences) {
        // The delay is a number of seconds or the name of a message: "1.5" starts after that time,
        // "landed" waits for the message with an infinite time, and an empty one means 0.
        auto seconds = StringTools::floatTryParse(actions.delay);
        bool waits = !seconds && !actions.delay.empty();
        playCommand({.commandName = "DoAction",
                     .time = waits ? INFINITY : seconds.value_or(0),
                     .message = waits ? actions.delay : "",
                     .durationEntries = actions.duration,
                     .endMessage = actions.endMessage,
                     .customParam = actions},
                    entryInfo);
    }
    std::string text = sequence;
    if (!entrytag.empty()) { // sounds may be named after their line
        std::string language = DialogueLocalization::language();
        // The longer word goes first, because "entrytag" is its beginning and would leave "local"
        // behind. With the tag Gull_3 and the language de, "entrytaglocal" becomes Gull_3_de and
        // "entrytag" Gull_3.
        text = Text::replace(text, "entrytaglocal", language.empty() ? entrytag : entrytag + "_" + language);
        text = Text::replace(text, "entrytag", entrytag);
    }
    for (auto& command : SequencerCommandParser::parse(text)) playCommand(std::move(command), entryInfo);
}

void Sequencer::playCommand(SequencerCommandInfo command, const std::string& entryInfo) {
    double start = DialogueTime::time() + command.time;
    // A command with a message is queued whatever its time. onFrame() looks at the start time
    // alone, so a command that is to wait for its message needs an infinite time.
    bool isDue = command.time <= instantThreshold && command.message.empty() && !DialogueTime::isPaused();
    Queued queued{std::move(command), start, entryInfo};
    if (isDue)
        activateCommand(queued);
    else
        queuedCommands_.push_back(std::move(queued));
}

void Sequencer::activateCommand(const Queued& queued) {
    auto& [name, required, time, message, entries, endMessage, args, customParam] = queued.command;
    if (name.empty() || name == "None") return;
    std::string text = name + "(" + Text::join(args, ",") + ")";
    ConversationTrace::log("Sequencer: " + text);
    if (!disableInternalSequencerCommands)
        if (auto duration = InternalCommands::run(*this, name, args)) {
            onActiveCommandChanged.raise({}, text);
            // Such a command has no object that could send its end message, so a steplet does it.
            if (!endMessage.empty()) startSteplet(sendLater(endMessage, *duration));
            return;
        }
    auto command = SequencerCommandFactory::createCommand(name, *node());
    if (!command) {
        onActiveCommandChanged.raise({}, text);
        DebugConsole::log("Parlivo: Can't find any built-in sequencer command named " + name +
                              "() or a sequencer command component named SequencerCommand" + name + "()",
                          LogType::Warning);
        return;
    }
    activeCommands_.push_back(command);
    onActiveCommandChanged.raise(command, text);
    bool hasBegun = false; // one that fails is over, and those after it begin all the same
    guarded([&] {
        command->initialize(this, entries, endMessage, args, customParam, queued.entryInfo);
        hasBegun = true;
    });
    // stop() only marks it: checkActiveCommands() still sends its end message and removes it. The
    // object may already be gone, hence the test.
    if (!hasBegun && command) command->stop();
}

// Takes the text by value, since the coroutine goes on after the caller's string is gone.
Steplet Sequencer::sendLater(std::string text, double seconds) {
    co_yield Seconds{seconds};
    message(text);
}

template<class Fits> void Sequencer::activateQueued(const Fits& fits, bool latestFirst) {
    // Moves the fitting ones to the end and keeps the order within both groups. With A@x, B@y and
    // C@x queued, the message x leaves B in the queue and takes out A and C, which latestFirst
    // starts as C, then A.
    auto rest = std::stable_partition(queuedCommands_.begin(), queuedCommands_.end(),
                                      [&](const Queued& queued) { return !fits(queued); });
    std::vector<Queued> due(std::make_move_iterator(rest), std::make_move_iterator(queuedCommands_.end()));
    queuedCommands_.erase(rest, queuedCommands_.end());
    if (latestFirst) std::ranges::reverse(due);
    for (auto& queued : due) activateCommand(queued);
}

void Sequencer::onMessage(const std::string& text) {
    if (DialogueTime::isPaused()) return keptMessages_.push_back(text);
    // An empty text would match each command that waits for its time and not for a message, and
    // start it early.
    if (!text.empty())
        activateQueued([&](const Queued& queued) { return queued.command.message == text; }, true);
}

void Sequencer::onFrame() {
    if (isClosed_ && ++framesClosed_ == 2) camera_.release(); // whoever followed at once has taken it over
    if (isPaused_ || isClosed_) return;
    if (!DialogueTime::isPaused()) {
        // The list is emptied first, as onMessage() adds to it again if one of these messages
        // pauses the game.
        for (auto& text : std::exchange(keptMessages_, {})) onMessage(text);
        activateQueued(
            [now = DialogueTime::time()](const Queued& queued) { return queued.startTime <= now; });
    }
    checkActiveCommands();
    if (!areCurrentEntryCommandsDone()) return;
    finishedSequenceHandler.raise();
    if (informsParticipants_) informParticipants("OnSequenceEnd");
}

void Sequencer::checkActiveCommands() {
    std::vector<Ref<SequencerCommand>> over;
    std::erase_if(activeCommands_, [&](const Ref<SequencerCommand>& command) {
        if (command && command->isPlaying()) return false;
        // Only gathered here: an end message can start commands, which add to the list that is
        // being cleaned.
        over.push_back(command);
        return true;
    });
    for (auto& command : over) {
        if (!command) continue; // somebody else removed it
        if (!command->endMessage.empty()) message(command->endMessage);
        destroy(command);
    }
}

bool Sequencer::areCurrentEntryCommandsDone() const {
    return std::ranges::none_of(queuedCommands_,
                                [](const Queued& queued) { return queued.command.durationEntries < 1; }) &&
           std::ranges::none_of(activeCommands_, [](const Ref<SequencerCommand>& command) {
               return command && command->isPlaying() && command->entriesRemains <= 0;
           });
}

bool Sequencer::isPlayerAwaited() const {
    return std::ranges::any_of(activeCommands_, [](const Ref<SequencerCommand>& command) {
        return command && command->isPlaying() && command->isPlayerAwaited();
    });
}

void Sequencer::endCurrentEntryCommands() {
    std::erase_if(queuedCommands_, [](const Queued& queued) { return queued.command.durationEntries < 1; });
    // Stopped ones stay listed until checkActiveCommands() sends their end messages and destroys
    // them.
    for (auto& command : std::vector(activeCommands_))
        if (command && command->entriesRemains <= 0) command->stop();
}

template<class Do> void Sequencer::eachExtended(bool ofPresentLineOnly, const Do& change) const {
    for (auto& command : std::vector(activeCommands_))
        if (auto extended = command.template as<ExtendedSequencerCommand>();
            extended && extended->isPlaying() && (!ofPresentLineOnly || extended->entriesRemains <= 0))
            change(*extended);
}

void Sequencer::makeFastForward() {
    eachExtended(true, [](ExtendedSequencerCommand& command) { command.startFastForward(); });
}

void Sequencer::forceComplete() {
    // Sorted so that they start in the order of their times; equal times keep the order of the
    // queue. Those that wait for a message stay queued.
    std::ranges::stable_sort(queuedCommands_, {}, &Queued::startTime);
    activateQueued([](const Queued& queued) { return queued.command.message.empty(); });
    eachExtended(true, [](ExtendedSequencerCommand& command) { command.startForceCompletion(); });
}

void Sequencer::pauseSequencer() {
    if (std::exchange(isPaused_, true)) return;
    eachExtended(false, [](ExtendedSequencerCommand& command) { command.pauseCommand(); });
}

void Sequencer::resumeSequencer() {
    if (!std::exchange(isPaused_, false)) return;
    eachExtended(false, [](ExtendedSequencerCommand& command) { command.resumeCommand(); });
}

void Sequencer::informParticipants(const std::string& message) const {
    if (speaker_) speaker_->broadcast(message, speaker_);
    // Who talks to himself is told once; both get the speaker as the argument.
    if (listener_ && listener_ != speaker_) listener_->broadcast(message, speaker_);
}

}
