// How an engine is started.
#pragma once

namespace engine {

enum class Display {
    Window,
    Picture, // draws into memory
    None,
};

struct Options {
    std::string content; // the folder of the packed content; empty: none
    std::string data;    // the player's folder; empty: a temporary one, removed at the end
    Display display = Display::Window;
    std::string title = "Nearly"; // of the window
    int width = 1280, height = 720;
    bool sound = true;
    std::string record; // a .wav file that takes all that is heard, in step with the game's clock
    bool network = true;
    int workers = 4;
    uint64_t seed = 0;   // of the game's chance; 0: from the clock
    bool isTest = false; // a fixed date and time

    // No display, sound or network, a fixed seed, nothing on disk.
    static Options test();

    // Without a window every clock moves only by the steps, and jobs and loads answer in the next frame.
    bool isStepped() const { return display != Display::Window; }
};

}
