// What scripts tell the people of the island to do.
#pragma once

#include "lobby/life/SequencerCommandDoAction.h"

namespace game {

// "Action(panda,nap)": a move, by its name in moves.tsv. What goes on for ever lasts until they do something else.
class SequencerCommandAction : public SequencerCommandDoAction {
public:
    static void describe(Describe<SequencerCommandAction>&);

protected:
    void play(const Value&) override;
};

// "WalkTo(panda,bench)": to a free place at that thing or beside that person, where they look at it. No conversation waits
// for who is far away.
class SequencerCommandWalkTo : public SequencerCommandDoAction {
public:
    static void describe(Describe<SequencerCommandWalkTo>&);

protected:
    void play(const Value&) override;
    virtual std::string gait() const { return {}; }
};

class SequencerCommandRunTo : public SequencerCommandWalkTo {
public:
    static void describe(Describe<SequencerCommandRunTo>&);

protected:
    std::string gait() const override { return "run"; }
};

// "TurnTo(panda,captain)"
class SequencerCommandTurnTo : public SequencerCommandDoAction {
public:
    static void describe(Describe<SequencerCommandTurnTo>&);

protected:
    void play(const Value&) override;
};

}
