// Commands that decide who of the island is there in a cut-scene, and how they look.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

// "EnableCharacter(panda,true,7,4,90)": comes, at their old place or on that tile, facing there; with "false" leaves.
class SequencerCommandEnableCharacter : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandEnableCharacter>&);

protected:
    void play(const Value&) override;
    virtual bool comes() const { return getParameterAsBool(1, true); }
};

// "Comes(panda)", "Comes(panda,pier)"
class SequencerCommandComes : public SequencerCommandEnableCharacter {
public:
    static void describe(Describe<SequencerCommandComes>&);

protected:
    void play(const Value&) override;
    bool comes() const override { return true; }
};
// "SitsAt(panda,table)": on the first free seat there, at once, wherever they were
class SequencerCommandSitsAt : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandSitsAt>&);

protected:
    void play(const Value&) override;
};
// "Leaves(panda)"
class SequencerCommandLeaves : public SequencerCommandEnableCharacter {
public:
    static void describe(Describe<SequencerCommandLeaves>&);

protected:
    bool comes() const override { return false; }
};

// "DisableCharactersExcept(captain,ilka)": all others leave. It ends with the first who has left.
class SequencerCommandDisableCharactersExcept : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandDisableCharactersExcept>&);

protected:
    void play(const Value&) override;
};

// "SaveCharactersExcept(captain)" and later "LoadCharactersExcept(captain)": all others are as they were.
class SequencerCommandSaveCharactersExcept : public SequencerCommand {
public:
    static constexpr const char* prefsPrefix = "STATE_";
    static void describe(Describe<SequencerCommandSaveCharactersExcept>&);

protected:
    void play(const Value&) override;
};
class SequencerCommandLoadCharactersExcept : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandLoadCharactersExcept>&);

protected:
    void play(const Value&) override;
};

// "ChangeIsoAliveState(captain,raincoat,0.5)"
class SequencerCommandChangeIsoAliveState : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandChangeIsoAliveState>&);

protected:
    void play(const Value&) override;
};

}
