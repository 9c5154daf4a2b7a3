// Tints what the game keeps free of notches, until the next press.
#pragma once

#include "engine/ui/Image.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolSafeAreaViewer : public BaseDebugComponent {
public:
    Colour highlightColor{0, 1, 0.5f, 0.3f};

    void onButtonClick();
    void show();
    void hide();

    void onDestroy() override { hide(); }
    static void describe(Describe<DebugToolSafeAreaViewer>&);

private:
    std::vector<Ref<Image>> areas_;
};

}
