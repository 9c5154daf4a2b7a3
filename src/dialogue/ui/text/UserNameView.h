#pragma once

#include "core/game.h"
#include "engine/base/Value.h"
#include "engine/ui/Label.h"

namespace game {

// Shows the name that the player chooses in the story.
class UserNameView : public Scriptlet {
public:
    Ref<Label> view;

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<UserNameView>&);

private:
    void onVariableChanged(const std::string& name, const Value& value);
};

}
