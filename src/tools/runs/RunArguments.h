// What the makers of the game can ask for, beside what players can.
#pragma once

#include "main/Arguments.h"

namespace game {

class RunArguments : public Arguments {
public:
    std::string command;   // all of them, but for where and in what way it runs
    uint64_t seed = 0;     // 0: none given
    double step = 0;       // seconds of a frame; 0: as long as it took
    std::string scene;     // empty: the game's first one
    std::string touches;   // a file, see TouchScript
    std::string ownServer; // the program that serves where `server` is "own", see OwnServer
    std::string record;    // a .wav file for all that is heard
    std::vector<std::shared_ptr<Act>> script; // by --play, one after the other
    int stars = 0, tools = 0;                 // of a new player

    struct {
        std::string file;
        int at = 0;                 // the frame
        int every = 0;              // or pictures of every so many frames, see PictureSeries
        std::string from = "start"; // the event with which they begin
        double length = 1;          // seconds
    } shot;

    struct {
        int first = 1, last = 1;
        std::string pack;  // the live event whose levels are meant; empty: those of the main way
        std::string board; // a level text that takes the place of the level's own
        bool isAsked = false, hasNoLessons = false;
        std::vector<float> karma; // that they are played with; several: to be compared
        int adaptivity = 0;       // the way in which they adapt; 0: as they are
    } levels;

    struct {
        int games = 0;       // of each level
        std::string chooser; // of the swaps; empty: the bot's own taste
        bool comparesTools = false, foresees = false;
        bool writesBands = false; // see LevelBands
        bool isUntilWon = false;  // its moves never run out
        bool hasSlices = false;   // one colour has become what the Orange Hunt collects
    } bot;

    std::vector<int> answers; // in a conversation, counted from 1

    bool isAsked(const std::string& act) const;

protected:
    std::vector<Option> options() override;
    bool hasOptionOf(const Act&) const override { return true; }
    std::string help() override;
    void take(const std::string& option, const std::string& value) override;
    void check() override;
    bool run() override;
};

}
