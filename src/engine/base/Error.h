// The base of all our exceptions. It remembers where it was made.
#pragma once

#include "engine/base/Stack.h"

namespace engine {

class Error : public std::exception {
public:
    [[gnu::noinline]] explicit Error(std::string text);

    const char* what() const noexcept override;
    std::string stack() const; // see Stack::toText

private:
    struct Facts;
    std::shared_ptr<const Facts> facts_; // shared, so that a copy can't fail
};

}
