// Shows the name that the player chooses in the story.
#pragma once

#include "core/game.h"
#include "engine/base/Value.h"
#include "engine/ui/Label.h"

namespace game {

class UserNameView : public Scriptlet {
public:
    Ref<Label> view;

    void onCreate() override;
    static void describe(Describe<UserNameView>&);

private:
    void onVariableChanged(const std::string& name, const Value& value);
};

}
