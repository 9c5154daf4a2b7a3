// The addresses of the calls that led to a place, innermost first. Stack is the convenient way to them.
#pragma once

namespace engine {

class Calls {
public:
    // Fills the place and gives their number, without the caller's `skip` innermost ones. After the first time it may be
    // used within a signal.
    static size_t find(std::span<uintptr_t> place, int skip = 0);
    static std::string toText(std::span<const uintptr_t> calls); // as Stack::toText
};

}
