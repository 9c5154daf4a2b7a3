// Commands that change the island in a cut-scene: its things, its light, and what the player sees of it.
#pragma once

#include "core/ports/IDayTime.h"
#include "dialogue/sequencer/SequencerCommand.h"
#include "engine/base/Vec2.h"

namespace game {

// "SetTile(hut,warm)": at once. With a third argument "true" it is only shown, and nobody is told: the saved one, which is
// called "currentState", comes back with "SetTile(hut,currentState)".
class SequencerCommandSetTile : public SequencerCommand {
public:
    static constexpr const char* currentState = "currentState";
    static void describe(Describe<SequencerCommandSetTile>&);

protected:
    void play(const Value&) override;
};

// "RememberState(hut)" and later "ApplyRememberedState(hut)", over restarts too
class SequencerCommandRememberState : public SequencerCommand {
public:
    static constexpr const char* prefsPrefix = "STATE_REMEMBERED_";
    static void describe(Describe<SequencerCommandRememberState>&);

protected:
    void play(const Value&) override;
};
class SequencerCommandApplyRememberedState : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandApplyRememberedState>&);

protected:
    void play(const Value&) override;
};

// "SwitchDayTime(1,2)": night falls in two seconds; 0 is day. It stays so until the story says otherwise.
class SequencerCommandSwitchDayTime : public ExtendedSequencerCommand {
public:
    static void describe(Describe<SequencerCommandSwitchDayTime>&);

protected:
    void play(const Value&) override { change(getParameterAsInt(0) != 0, getParameterAsFloat(1)); }
    void change(bool toNight, double seconds);
    void makeFastForward() override { forceComplete(); }
    void forceComplete() override;

private:
    void onChanged() { stop(); }

    Ref<IDayTime> light_;
    bool toNight_ = false;
};

// "Night()", "Day()"
class SequencerCommandNight : public SequencerCommandSwitchDayTime {
public:
    static constexpr double usualTime = 2; // seconds
    static void describe(Describe<SequencerCommandNight>&);

protected:
    void play(const Value&) override { change(true, usualTime); }
};
class SequencerCommandDay : public SequencerCommandSwitchDayTime {
public:
    static void describe(Describe<SequencerCommandDay>&);

protected:
    void play(const Value&) override { change(false, SequencerCommandNight::usualTime); }
};

// "WaitForVisibility(7,4,1)": until that tile, or one so near to it, is on the screen
class SequencerCommandWaitForVisibility : public ExtendedSequencerCommand {
public:
    void onFrame() override;
    static void describe(Describe<SequencerCommandWaitForVisibility>&);

protected:
    void play(const Value&) override;
    void makeFastForward() override { stop(); }
    void forceComplete() override { stop(); }

private:
    Vec2 point_;
    float margin_ = 0;
};

// "SortIsoObjects(false)": what stands before what stays as it is, until "SortIsoObjects(true)".
class SequencerCommandSortIsoObjects : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandSortIsoObjects>&);

protected:
    void play(const Value&) override;
};

}
