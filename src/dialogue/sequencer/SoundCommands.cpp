/*
 * Starts clips on an AudioSource of the subject and keeps the command alive for their length.
 * SequencerCommandAudioWait plays its clips in turn within a steplet, while SequencerCommandVoice
 * starts one clip along with an animation and waits for the longer of the two. Both silence the
 * source in onDestroy(), so ending early cuts the sound. SequencerCommandAudioWWW only logs and
 * stops.
 */
#include "dialogue/sequencer/SoundCommands.h"

#include "core/log/DebugConsole.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/AssetBundleManager.h"
#include "engine/motion/Skeletal.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(SequencerCommandAudioWait) { d.base<TransitionCommand>(); }
DESCRIBE(SequencerCommandVoice) { d.base<SequencerCommandAudioWait>(); }
DESCRIBE(SequencerCommandAudioWWW) { d.base<SequencerCommand>(); }

void SequencerCommandAudioWait::play(const Value&) {
    // begin() is not called, so the frame step of TransitionCommand stays idle and the steplet
    // decides when the command ends. Without a subject needSubject() has already stopped it.
    if (auto subject = needSubject(1)) startSteplet(playAll(subject));
}

Steplet SequencerCommandAudioWait::playAll(Ref<SceneNode> subject) {
    // Argument 1 names the subject and is skipped: of "sounds/gull,speaker,sounds/horn" the clips
    // are 0 and 2. A clip that isn't found adds no waiting time, and the loop ends early if the
    // subject disappears.
    for (size_t i = 0; i < parameters().size() && subject; ++i)
        if (i != 1) co_yield Seconds{startClip(getParameter(i), subject)};
    stop();
}

double SequencerCommandAudioWait::startClip(const std::string& name, const Ref<SceneNode>& subject) {
    auto clip = AssetBundleManager::load<AudioClip>(name);
    if (!clip) {
        DebugConsole::log("Parlivo: Sequencer: clip '" + name + "' wasn't found.", LogType::Warning);
        return 0;
    }
    if (DialogueLua::findVariable("Mute").asBool()) return clip->length();
    source_ = subject->get<AudioSource>();
    if (!source_) source_ = subject->add<AudioSource>();
    // A source left at volume 0 would play the clip unheard.
    if (source_->volume == 0) source_->volume = 1;
    source_->clip = clip;
    source_->play();
    return clip->length();
}

void SequencerCommandAudioWait::silence() {
    if (source_) source_->stop();
}
void SequencerCommandAudioWait::pauseAction() {
    if (source_) source_->pause();
}
void SequencerCommandAudioWait::resumeAction() {
    if (source_) source_->resume();
}

void SequencerCommandVoice::play(const Value&) {
    speaker_ = needSubject(3);
    if (!speaker_) return;
    double seconds = startClip(getParameter(0), speaker_);
    auto skeleton = speaker_->inChildren<Skeletal>();
    if (skeleton && skeleton->has(getParameter(1))) {
        skeleton->set(0, getParameter(1), false);
        // A clip of 1.5 seconds with an animation of 2 keeps the command going for 2.
        seconds = std::max(seconds, skeleton->current(0)->clip->length);
    }
    startSteplet(speak(seconds));
}

Steplet SequencerCommandVoice::speak(double seconds) {
    co_yield Seconds{seconds};
    stop();
}

void SequencerCommandVoice::onDestroy() {
    // This override replaces the one of SequencerCommandAudioWait, so it has to silence the source
    // itself.
    silence();
    auto skeleton = speaker_ ? speaker_->inChildren<Skeletal>() : Ref<Skeletal>();
    if (!skeleton) return;
    std::string last = getParameter(2, skeleton->player().animation);
    if (skeleton->has(last)) skeleton->set(0, last, true);
}

void SequencerCommandAudioWWW::play(const Value&) {
    for (auto& address : parameters())
        if (!address.empty() && !getSubject(address))
            DebugConsole::log("Parlivo: AudioWWW(): Failed to retrieve " + address, LogType::Warning);
    stop();
}

}
