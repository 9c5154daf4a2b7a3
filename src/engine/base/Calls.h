// The addresses of the calls that led to a place, innermost first. Stack is the convenient way to them.
#pragma once

namespace engine {

class Calls {
public:
    // Fills the place and gives their number, without the caller's `skip` innermost ones (none of which may be inlined).
    // After the first time it may be used within a signal.
    [[gnu::noinline]] static size_t find(std::span<uintptr_t> place, int skip = 0);
    static std::string toText(std::span<const uintptr_t> calls); // as Stack::toText

    // The same text with the names of our own calls: "Board::fall() (src/level/Board.cpp:12)". The first time takes 0.15
    // seconds, and 200 MB for good: only for who is going to read it, and not on the main thread of the game that ships.
    static std::string names(const std::string& text);
};

}
