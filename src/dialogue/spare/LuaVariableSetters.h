// Components that set variables of the story's scripts when they start.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// The player's level.
class UDPasserCap : public Scriptlet {
public:
    std::string varName = "Level";

    void onStart() override;
    static void describe(Describe<UDPasserCap>&);
};

// Any numbers, to try a scene out without a player's data.
class FakeUDSetterForLuaBase : public Scriptlet {
public:
    struct Variable {
        std::string name;
        int value = 0;
        static void describe(Describe<Variable>&);
    };
    std::vector<Variable> variables;

    void onStart() override;
    static void describe(Describe<FakeUDSetterForLuaBase>&);
};

}
