// Texts that must not leave the device in a report: they name the player, or log in as him. Safe from any thread.
#pragma once

namespace engine {

class PrivateTexts {
public:
    static void add(const std::string& text); // from now on; too short a one is no secret
    static std::string remove(std::string text);
};

}
