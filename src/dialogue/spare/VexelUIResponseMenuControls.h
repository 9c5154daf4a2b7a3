// Answers on a panel with an animator. With a template there is a button for each of them, however many they are.
#pragma once

#include "dialogue/spare/AnimatedControls.h"
#include "dialogue/ui/screen/ResponseMenuControls.h"

namespace game {

class VexelUIResponseMenuControls : public ResponseMenuControls {
public:
    struct Frame : AnimatedControls {
        static void describe(Describe<Frame>&);
    };
    Frame frame;
    Ref<ResponseButton> buttonTemplate;
    Ref<SceneNode> buttonTemplateHolder;
    Event<> onContentChanged;

    void setActive(bool value) override;
    void clearResponseButtons() override;
    void setResponseButtons(const Responses& responses, const Ref<SceneNode>& target,
                            bool customView) override;
    void destroyInstantiatedButtons();
    void autoFocus(); // selects the first answer

    static void describe(Describe<VexelUIResponseMenuControls>&);

private:
    std::vector<Ref<ResponseButton>> instantiated_;
};

}
