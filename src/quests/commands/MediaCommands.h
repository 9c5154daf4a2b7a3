// Commands for videos, sounds, music, the loading screen and the signs at the edges.
#pragma once

#include "core/util/IAwaitable.h"
#include "dialogue/sequencer/SequencerCommandSound.h"

namespace game {

// "PlayVideo(resources,story/arrival)": until it has ended or was skipped; with "false" nobody waits. It never plays over the
// loading screen.
class SequencerCommandPlayVideo : public SequencerCommand {
public:
    bool isPlayerAwaited() const override { return true; }
    static void describe(Describe<SequencerCommandPlayVideo>&);

protected:
    void play(const Value&) override;

private:
    void onLoaded(const std::string& path);
    void onFinished();
};

// "PlaySound(gull)"; "PlaySound(gull,false,true)": until it has ended
class SequencerCommandPlaySound : public SequencerCommandSound {
public:
    static void describe(Describe<SequencerCommandPlaySound>&);

protected:
    void play(const Value& parameter) override;
};

// "SwitchMusic(LobbyMusic)": that playlist; without a name the scene's own music comes back.
class SequencerCommandSwitchMusic : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandSwitchMusic>&);

protected:
    void play(const Value&) override;
};

class SequencerCommandWaitForPreloader : public SequencerCommand { // until the loading screen is gone
public:
    static void describe(Describe<SequencerCommandWaitForPreloader>&);

protected:
    void play(const Value&) override;

private:
    Steplet wait();
};

class SequencerCommandStopHoldingLoader : public SequencerCommand { // the loading screen may go
public:
    static void describe(Describe<SequencerCommandStopHoldingLoader>&);

protected:
    void play(const Value&) override;
};

// "ToggleUI(false)": the signs and buttons of the lobby go; "ToggleUI(true)": they come back.
class SequencerCommandToggleUI : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandToggleUI>&);

protected:
    void play(const Value&) override;
};

// "OpenBack(last_lap)": a picture fills the screen; "OpenBack()": no more.
class SequencerCommandOpenBack : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandOpenBack>&);

protected:
    void play(const Value&) override;
};

}
