// Deletes the player's progress, on the game server and here, after a countdown that a second press ends. It goes on in other
// scenes, where the button is another one.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolDeleteProgress : public BaseDebugComponent {
public:
    static constexpr int seconds = 5;
    Ref<Button> deleteButton;
    Ref<Label> buttonText;

    void onButtonClick();
    void onFrame() override;
    static void describe(Describe<DebugToolDeleteProgress>&);

protected:
    void init() override;

private:
    static Steplet countDown();

    static inline Steplet countdown_;
    static inline int left_ = 0; // seconds
};

}
