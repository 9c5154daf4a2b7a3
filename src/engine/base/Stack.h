// The calls that led to a place. Taking it is cheap (addresses only); names are looked up by toText().
#pragma once

namespace engine {

class Stack {
public:
    Stack() = default;               // empty
    static Stack here(int skip = 0); // without the caller's `skip` innermost calls

    // A line for each call of our own code, innermost first: "Board::fall() (src/level/Board.cpp:12)".
    std::string toText() const;

private:
    std::array<uintptr_t, 32> calls_{};
    int count_ = 0;
};

}
