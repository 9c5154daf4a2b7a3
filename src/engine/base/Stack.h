// The calls that led to a place. To take it and to write it down is cheap; Calls::names() looks up the names.
#pragma once

namespace engine {

class Stack {
public:
    Stack() = default; // empty
    // Without the caller's `skip` innermost calls, none of which may be inlined.
    [[gnu::noinline]] static Stack here(int skip = 0);

    // A line for each call, innermost first, with the program or library and the place in it: "game+1a2b3c".
    std::string toText() const;

private:
    std::array<uintptr_t, 32> calls_{};
    int count_ = 0;
};

}
