// The base of widgets that are used by a touch: it shows whether they are pressed, selected or out of use.
#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/IPointer.h"

namespace engine {

class Selectable : public Scriptlet, public virtual IPointer {
public:
    enum class State { Normal, Hover, Pressed, Selected, Disabled };

    struct Colours {
        Colour normal, hover, pressed{0.9f, 0.9f, 0.9f}, selected, disabled{0.7f, 0.7f, 0.7f, 0.8f};
        float fadeTime = 0.1f;
        static void describe(Describe<Colours>&);
    };

    bool interactable = true;
    Ref<Graphic> target;              // none: the one on its node
    std::vector<Ref<Graphic>> others; // that fade along with it
    Colours colours;
    bool sinks = true; // becomes a little smaller while pressed

    bool isUsable() const; // by itself and by the groups around it
    State state() const { return state_; }

    // The base fades the target to the state's colour.
    virtual void onStateChange(State state);

    void onDown(const PointerEvent& event) override;
    void onUp(const PointerEvent& event) override;
    void onClick(const PointerEvent& event) override;
    void onFrame() override;
    void onDisable() override;
    static void describe(Describe<Selectable>&);

protected:
    // A click while it can be used.
    virtual void use() {}

private:
    void sink(double dt);

    State state_ = State::Normal;
    bool isPressed_ = false;
    float depth_ = 0; // 0 up, 1 pressed
    Vec3 fullScale_{1, 1, 1};
};

}
