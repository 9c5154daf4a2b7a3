// What a letter of the player says in the social network, by its type: one of several texts.
#pragma once

#include "core/game.h"

namespace game {

class RequestTextProvider {
public:
    static std::string getText(const std::string& type);
};

}
