// For links whose data is hidden from a passing look, no more than that. No link of this game needs it so far.
#pragma once

#include "core/game.h"

namespace game {

class DeepLinkDecryptor {
public:
    explicit DeepLinkDecryptor(std::string key); // throws an Error for an empty one

    struct Result {
        std::string text, hash; // SHA-1 in capital digits
    };
    std::optional<Result> decrypt(std::string_view text) const; // nothing for what is no Base64

private:
    const std::string key_;
};

}
