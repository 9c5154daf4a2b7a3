// What the command line asks for.
#pragma once

#include "core/acts/Act.h"

namespace game {

struct Arguments {
    std::string command; // all of them, but for where and in what way it runs
    bool wantsHelp = false;
    bool isHeadless = false; // a picture asked for includes it
    uint64_t seed = 0;       // 0: none given
    int frames = 0;          // after which the game ends; 0: when the player ends it
    double step = 0;         // seconds of a frame; 0: as long as it took
    std::string scene;       // empty: the game's first one
    int width = 1280, height = 720;
    std::array<int, 4> safe{}; // pixels that a notch takes: left, bottom, right, top
    std::string touches;       // a file, see TouchScript
    std::string data;          // the player's folder
    bool isFresh = false;      // takes the shipped data anew, also when its version is the old one
    std::string shot;          // a picture to be written of the frame `shotAt`
    std::string server;        // takes the place of all servers that the build names; "own": see OwnServer
    std::string ownServer;     // its program
    bool isOffline = false;    // there is no server, and no network
    int shotAt = 0;
    int shotEvery = 0;              // or pictures of every so many frames, see PictureSeries
    std::string shotFrom = "start"; // the event with which they begin
    double shotFor = 1;             // seconds
    bool isBot = false;             // the bot plays these levels
    bool hasLevel = false;
    int firstLevel = 1, lastLevel = 1;
    std::string pack;   // the live event whose levels are meant; empty: those of the main way
    std::string record; // a .wav file for all that is heard
    std::string board;  // a level text that takes the place of the level's own
    bool hasNoLessons = false;
    int games = 0; // of each
    bool comparesTools = false;
    bool foresees = false;
    std::string chooser;      // of the bot's swaps; empty: its own taste
    bool writesBands = false; // see LevelBands
    bool isUntilWon = false;  // the bot's moves never run out
    std::vector<float> karma; // that levels are played with; several: to be compared
    int adaptivity = 0;       // the way in which levels adapt; 0: as they are
    bool hasSlices = false;   // one colour has become what the Orange Hunt collects
    bool playsStory = false;  // the bot does, from its beginning
    std::string shots;        // a folder for pictures of the story, see StoryShots
    int stars = 0;            // of a new player
    int tools = 0;
    std::string talk;                       // a conversation of the story, see TalkRun
    std::vector<int> answers;               // that are given there, counted from 1
    std::vector<std::shared_ptr<Act>> acts; // asked for by options of their own
    std::vector<std::shared_ptr<Act>> play; // by --play, one after the other

    // Throws an Error that says what would be right.
    static Arguments parse(const std::vector<std::string>& words);
    static std::string help();

    // Of those with options.
    std::vector<std::shared_ptr<Act>> actsOf(Act::When when) const;
};

}
