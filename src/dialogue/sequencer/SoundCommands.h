// Commands that last as long as something is heard. Where the story's variable "Mute" is true they take as long, in
// silence.
#pragma once

#include "dialogue/sequencer/TransitionCommand.h"
#include "engine/device/AudioSource.h"

namespace game {

// "AudioWait(sounds/gull,speaker,sounds/horn)": one after the other.
class SequencerCommandAudioWait : public TransitionCommand {
public:
    void onDestroy() override { silence(); }
    static void describe(Describe<SequencerCommandAudioWait>&);

protected:
    void play(const Value&) override;
    void show(float) override {}
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }
    void pauseAction() override;
    void resumeAction() override;

    double startClip(const std::string& name, const Ref<SceneNode>& subject); // gives its length in seconds
    void silence();

private:
    Steplet playAll(Ref<SceneNode> subject);

    Ref<AudioSource> source_; // while its own clip plays
};

// "Voice(sounds/hello,talk,idle,speaker)": with a move of the speaker's skeleton meanwhile, and one for the end.
class SequencerCommandVoice : public SequencerCommandAudioWait {
public:
    void onDestroy() override;
    static void describe(Describe<SequencerCommandVoice>&);

protected:
    void play(const Value&) override;

private:
    Steplet speak(double seconds);

    Ref<SceneNode> speaker_;
};

// Sounds from addresses of the network: none is fetched, which is told in the log.
class SequencerCommandAudioWWW : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandAudioWWW>&);

protected:
    void play(const Value&) override;
};

}
