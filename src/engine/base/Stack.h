#pragma once

namespace engine {

// The calls that led to a place. Taking it is cheap (addresses only); names are looked up by toText().
class Stack {
public:
    Stack() = default;               // empty
    static Stack here(int skip = 0); // without the caller's `skip` innermost calls

    std::string toText()
        const; // a line for each call, innermost first: "Board::fall (src/level/Board.cpp:12)"

private:
    std::array<uintptr_t, 32> calls_{};
    int count_ = 0;
};

}
